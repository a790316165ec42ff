/*
 * Asks for confirmation of a single upgrade, with its success rate and its costs. MakeSetting
 * prepares a yes/no dialog and passes the recipe on to Initialize, which fills in the content
 * once; nothing here changes afterwards.
 */
#include "workshop/upgrade/WeaponUpgradeItemCheckDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/item/Prices.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponUpgradeItemCheckDialogContent)

Ref<Dialog::Setting> WeaponUpgradeItemCheckDialogContent::MakeSetting(
    const Ref<const MstWeaponUpgradeRecipeRecord>& recipe, bool isSupported)
{
    const auto setting = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::WeaponCustomUpgrade), "workshop/WeaponUpgradeItemCheckDialogContent");
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    setting->InitializeContent<WeaponUpgradeItemCheckDialogContent>(recipe, isSupported);
    return setting;
}

void WeaponUpgradeItemCheckDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_successRate, _support, _costs, _commonContributionRankBonus));
}

void WeaponUpgradeItemCheckDialogContent::Initialize(
    const Ref<const MstWeaponUpgradeRecipeRecord>& recipe, bool isSupported)
{
    // The recipe is dereferenced unchecked, so callers must pass one that exists.
    UIUtil::SetText(_successRate, GetSuccessRateWithRankBonusToString(*recipe) + "%");
    // At a rate of 100 with the rank bonus the added item has nothing left to secure, so the note
    // stays hidden even if there is one.
    UIUtil::SetDisplay(_support, isSupported && GetSuccessRateWithRankBonus(*recipe) < 100);
    _costs->ShowCosts(GetUpgradeCosts({recipe}));
    _commonContributionRankBonus->Initialize(CommonContributionRankBonus::BonusInfoType::WeaponUpgradeRateUp);
}

} // namespace App
