#pragma once
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Image.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/gear_names.hpp"
#include "ui/layout/QelUIGridLayout.hpp"

namespace App
{

class RarityIcon final : public QelComponent
{
public:
    void Initialize(bool enable); // by its tint

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _icon;
    Colour _enableColor, _disableColor = Colour::Of(0);
};

// How rare something is, and how rare it can become. The icons are made anew each time.
class RarityIconList final : public QelComponent
{
public:
    void Initialize(int64_t rarityNum, int64_t rarityMax); // below 1: none
    void InitializeStyle(int64_t styleId, int64_t rarityBreakCnt);
    void Initialize(const PlayerStyleData* style);
    void Initialize(const WeaponData* weapon);
    void Initialize(const SpiritData* spirit);
    void Initialize(const AccessoryData* accessory);
    void Clear();
    bool IsRarityOff(int index, int64_t rarityNum, int64_t rarityMax) const; // by where the grid begins

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_gridLayout, _icon)); }

    Handle<QelUIGridLayout> _gridLayout;
    Ref<const Template> _icon;
    std::vector<Handle<RarityIcon>> _iconList;
};

} // namespace App
