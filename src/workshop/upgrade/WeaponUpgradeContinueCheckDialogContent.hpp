#pragma once
#include "dialogs/Dialog.hpp"
#include "engine/ui/Slider.hpp"
#include "kit/cells/WeaponListItem.hpp"
#include "kit/items/ItemList.hpp"
#include "kit/results/CommonContributionRankBonus.hpp"
#include "records/master/weapon.hpp"

namespace App
{

// How far a weapon is to be upgraded in one go, and what that takes when nothing fails.
class WeaponUpgradeContinueCheckDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    // The target is the upgrade count at which it stops, as the player leaves it.
    static Ref<Dialog::Setting> MakeSetting(
        const Ref<WeaponData>& weapon, MstWeaponUpgradeRecipeTypeEnum type, bool isSupported, Answer<int32_t> target);
    void Initialize(
        const Ref<WeaponData>& weapon, MstWeaponUpgradeRecipeTypeEnum type, bool isSupported, Answer<int32_t> target);
    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }

    void OnTapPlus() { SetTarget(*_targetUpgradeCount + 1); }
    void OnTapMinus() { SetTarget(*_targetUpgradeCount - 1); }
    void OnSliderValueChanged(float value) { SetTarget(int32_t(float(_maxUpgradeCount) * value)); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetTarget(int32_t count);
    void Show();

    Handle<AppButton> _plusButton, _minusButton;
    Handle<Slider> _slider;
    Handle<WeaponListItem> _weaponListItem;
    Handle<Label> _targetUpgradeCountText, _maxUpgradeCountText, _currentSuccessRate;
    Handle<ItemList> _costs;
    Handle<SceneObject> _slipNote, _supportNote; // one of them is shown
    Handle<CommonContributionRankBonus> _commonContributionRankBonus;

    Handle<Dialog> _parentDialog;
    Ref<WeaponData> _weaponData;
    MstWeaponUpgradeRecipeTypeEnum _recipeType{};
    Answer<int32_t> _targetUpgradeCount;
    int32_t _maxUpgradeCount = 1;
};

} // namespace App
