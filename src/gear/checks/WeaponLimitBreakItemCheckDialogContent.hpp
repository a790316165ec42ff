#pragma once
#include "gear/checks/CheckDialogContent.hpp"
#include "kit/cells/SpiritListItem.hpp"
#include "kit/cells/WeaponListItem.hpp"

namespace App
{

// What is spent to break the limit of a weapon or a spirit.
class WeaponLimitBreakItemCheckDialogContent final : public CheckDialogContent
{
public:
    static constexpr const char* Source = "gear/WeaponLimitBreakItemCheckDialogContent";

    void Initialize(const Ref<WeaponData>& baseWeapon, const List<Ref<WeaponData>>& materialList);
    void Initialize(const Ref<SpiritData>& baseSpirit, const List<Ref<SpiritData>>& materialList);
    std::string GetSpiritOverMessage() const; // what is lost

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_nullBase, _gridMaterial, _weaponListItemPrefab, _spiritListItemPrefab));
    }
    std::string GetCaution() const override { return GetSpiritOverMessage(); }
    template <class Gear>
    void Show(const Ref<Gear>& base, const List<Ref<Gear>>& materials, int32_t maxLimitBreakNum);
    void ShowCell(SceneObject* parent, const Ref<WeaponData>& weapon) const;
    void ShowCell(SceneObject* parent, const Ref<SpiritData>& spirit) const;

    Handle<SceneObject> _nullBase, _gridMaterial;
    Ref<const Template> _weaponListItemPrefab, _spiritListItemPrefab;
    bool _isOverLimitBreak = false; // more than the base can take
    bool _isOverUsableAddMaxLvMaterial = false; // the same of what raises a spirit's level cap
};

} // namespace App
