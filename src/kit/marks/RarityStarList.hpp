#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/gear_names.hpp"

namespace App
{

class RarityStar final : public QelComponent
{
public:
    void Initialize(bool onOff);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rarityOn, _rarityOff)); }

    Handle<SceneObject> _rarityOn, _rarityOff;
};

// Stars for how rare something is, and unlit ones for how rare it can become: templates/ui/Stars.json.
class RarityStarList final : public QelComponent
{
public:
    void Initialize(int64_t rarityNum, int64_t maxRarityNum); // below 1: none
    // Nothing happens for none.
    void Initialize(const PlayerStyleData* style);
    void Initialize(const WeaponData* weapon);
    void Initialize(const SpiritData* spirit);
    void Initialize(const AccessoryData* accessory);
    void Initialize(const MagicStoneData* stone);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_star, _grid)); }

    Ref<const Template> _star;
    Handle<SceneObject> _grid;
    std::vector<Handle<RarityStar>> _iconList;
};

} // namespace App
