/*
 * Lets the player choose how far a weapon goes in one run of upgrades and shows what the run
 * costs. MakeSetting hands weapon, recipe type and shared target on to Initialize, which sets the
 * target to the next count. Buttons and slider all go through SetTarget, which limits the count
 * and calls Show to work out costs, success rate and button states afresh. The target is written
 * straight into the caller's answer, so whoever opened the dialog reads the final choice there.
 */
#include "workshop/upgrade/WeaponUpgradeContinueCheckDialogContent.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/item/Prices.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponUpgradeContinueCheckDialogContent)

namespace
{

// The count is the one the weapon has before the step: going from +3 to +4 takes the recipe for 3.
Ref<const MstWeaponUpgradeRecipeRecord> GetRecipe(MstWeaponUpgradeRecipeTypeEnum type, int32_t upgradeCount)
{
    const auto& master = Master();
    return GetWeaponUpgradeRecipeRecord(master.Get<MstWeaponUpgradeRecipeRecord>(), type, upgradeCount);
}

} // namespace

Ref<Dialog::Setting> WeaponUpgradeContinueCheckDialogContent::MakeSetting(
    const Ref<WeaponData>& weapon, MstWeaponUpgradeRecipeTypeEnum type, bool isSupported, Answer<int32_t> target)
{
    const std::string name{FieldOf(GetRecipe(type, weapon->UpgradeCnt), &MstWeaponUpgradeRecipeRecord::DisplayName)};
    const auto setting =
        MakeRef<Dialog::Setting>(name + " " + Message::Get(MstMessageTypeEnum::WeaponContinueUpgradeSetting),
            "workshop/WeaponUpgradeContinueCheckDialogContent");
    setting->SetYesNo(MstMessageTypeEnum::WeaponContinueUpgrade, MstMessageTypeEnum::Cancel);
    setting->InitializeContent<WeaponUpgradeContinueCheckDialogContent>(weapon, type, isSupported, target);
    return setting;
}

void WeaponUpgradeContinueCheckDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_plusButton, _minusButton, _slider, _weaponListItem, _targetUpgradeCountText,
        _maxUpgradeCountText, _currentSuccessRate, _costs, _slipNote, _supportNote, _commonContributionRankBonus));
}

void WeaponUpgradeContinueCheckDialogContent::WhenCreated()
{
    UIUtil::AddListener(_plusButton, {this, &WeaponUpgradeContinueCheckDialogContent::OnTapPlus});
    UIUtil::AddListener(_minusButton, {this, &WeaponUpgradeContinueCheckDialogContent::OnTapMinus});
    _slider->OnValueChanged.Add({this, &WeaponUpgradeContinueCheckDialogContent::OnSliderValueChanged});
}

// Setup has to come first, since this ends in Show, which sets a button of the parent dialog.
void WeaponUpgradeContinueCheckDialogContent::Initialize(
    const Ref<WeaponData>& weapon, MstWeaponUpgradeRecipeTypeEnum type, bool isSupported, Answer<int32_t> target)
{
    _weaponData = weapon;
    _recipeType = type;
    // The parameter is moved from here, so the first target is written through the member. For a
    // weapon already at its maximum it lies one above that, which Show answers by locking the Yes
    // button.
    _targetUpgradeCount = std::move(target);
    *_targetUpgradeCount = weapon->UpgradeCnt + 1;
    _maxUpgradeCount = GetCurrentMaxLevel(weapon, Master());
    _weaponListItem->Initialize(nullptr, {.Weapon = weapon, .IsButton = false});
    _commonContributionRankBonus->Initialize(CommonContributionRankBonus::BonusInfoType::WeaponUpgradeRateUp);
    UIUtil::SetDisplay(_slipNote, !isSupported);
    UIUtil::SetDisplay(_supportNote, isSupported);
    Show();
}

void WeaponUpgradeContinueCheckDialogContent::SetTarget(int32_t count)
{
    // Input that comes while the dialog takes none is dropped, and the target stays as it was.
    if (!_parentDialog->IsAllowUserInput())
        return;
    *_targetUpgradeCount = std::clamp(count, std::min(_weaponData->UpgradeCnt + 1, _maxUpgradeCount), _maxUpgradeCount);
    Show();
}

void WeaponUpgradeContinueCheckDialogContent::Show()
{
    const int32_t target = *_targetUpgradeCount, next = _weaponData->UpgradeCnt + 1;
    List<Ref<const MstWeaponUpgradeRecipeRecord>> recipes;
    // One recipe for each step, as if none failed: from +3 to a target of 6 these are the recipes
    // for 3, 4 and 5. A target at or below the present count gives an empty list.
    for (int32_t count = _weaponData->UpgradeCnt; count < target; ++count)
        recipes.push_back(GetRecipe(_recipeType, count));
    const bool canPay = _costs->ShowCosts(GetUpgradeCosts(recipes));

    // With a maximum of 5, a target of 3 puts the slider at 2 / 4 = 0.5. A maximum of 1 would
    // divide by zero, so the slider is simply full.
    _slider->SetValue(_maxUpgradeCount > 1 ? float(target - 1) / float(_maxUpgradeCount - 1) : 1, false);
    UIUtil::SetText(_targetUpgradeCountText, "+" + std::to_string(target));
    UIUtil::SetText(_maxUpgradeCountText, "/" + std::to_string(_maxUpgradeCount));
    // The rate is that of the last step alone, not of the whole run. Without a recipe for it the
    // label keeps its text.
    if (const auto last = GetRecipe(_recipeType, target - 1))
        UIUtil::SetText(_currentSuccessRate, GetSuccessRateWithRankBonusToString(*last) + "%");
    UIUtil::SetButtonInteractable(_minusButton, next < target);
    UIUtil::SetButtonInteractable(_plusButton, target < _maxUpgradeCount);

    // Being able to pay isn't enough: at +5 of 5 the first target is 6, and the last condition
    // keeps the run from starting.
    const bool canBegin = canPay && next <= target && target <= _maxUpgradeCount;
    _parentDialog->SetButtonInfo(Dialog::ButtonType::Yes,
        {Message::Get(canBegin ? MstMessageTypeEnum::WeaponContinueUpgrade : MstMessageTypeEnum::MaterialShortage)});
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, canBegin);
}

} // namespace App
