/*
 * Shows the costs of the chosen recipe and lets the player add a support item. The choice lives in
 * one flag, which ShowSupportItem checks against the number held whenever the recipe is set or the
 * button is tapped.
 */
#include "workshop/upgrade/WeaponMaterialList.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/item/Prices.hpp"
#include "hub/item/Belongings.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponMaterialList)

void WeaponMaterialList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_costs, _animation, _supportItemNum, _supportItemButton, _supportCheckMark));
}

void WeaponMaterialList::WhenCreated()
{
    UIUtil::AddListener(_supportItemButton, {this, &WeaponMaterialList::OnTapSupportItem});
}

void WeaponMaterialList::Initialize(const Ref<const MstWeaponUpgradeRecipeRecord>& recipe)
{
    _costs->ShowCosts(GetUpgradeCosts({recipe}));
    ShowSupportItem();
}

void WeaponMaterialList::ShowSupportItem()
{
    const auto item = Hub<Belongings>()->GetWeaponUpgradeSupportItem(1);
    const int64_t held = FieldOf(item, &WeaponUpgradeSupportData::CurrentCnt);
    // Has to precede the check mark below, which shows this flag.
    _isSelectSupportItem &= held > 0; // the last one may just have been used
    UIUtil::SetText(_supportItemNum, std::to_string(held));
    UIUtil::SetButtonInteractable(_supportItemButton, held > 0);
    UIUtil::SetDisplay(_supportCheckMark, _isSelectSupportItem);
}

void WeaponMaterialList::OnTapSupportItem()
{
    // Flipped without a look at the stock, as ShowSupportItem drops the choice again if none is
    // held.
    _isSelectSupportItem = !_isSelectSupportItem;
    ShowSupportItem();
}

void WeaponMaterialList::PlaySelectRecipe() { UIUtil::PlaySafe(_animation, "Select"); }

void WeaponMaterialList::PlayDefault() { UIUtil::PlaySafe(_animation, "Default"); }

} // namespace App
