#pragma once
#include "gear/checks/DismantleDialogContent.hpp"

namespace App
{

// The last question before gear is taken apart, and before spirits are let go.
class WeaponDismantleCheckDialogContent final : public DismantleDialogContent
{
public:
    static constexpr const char* Source = "gear/WeaponDismantleCheckDialogContent";

    void Initialize(const List<Ref<WeaponData>>& weaponList, const List<Ref<AccessoryData>>& accessoryList);
    void Initialize(const List<Ref<SpiritData>>& spiritList);

private:
    void Bind(SceneFields& fields) override;
    void Show(List<ItemListEntry> items, bool isSpirits);

    Handle<Label> _equipCautionText, _rarityCautionText;
    Handle<SceneObject> _nullWeaponMaterial, _nullSpiritMaterial;
    Handle<Label> _materialSmallNum, _materialMediumNum, _materialLargeNum, _materialExLargeNum;
};

} // namespace App
