#pragma once
#include "engine/Reply.hpp"
#include "kit/buttons/CommonCheckButton.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "kit/panels/SimpleWeaponInfo.hpp"
#include "workshop/upgrade/WeaponContinueUpgradeHistoryList.hpp"
#include "workshop/upgrade/WeaponRecipeSelect.hpp"
#include "workshop/upgrade/WeaponUpgradeModel.hpp"
#include "workshop/WorkshopTab.hpp"

#include <optional>

namespace App
{

enum class WeaponUpgradeState
{
    Init,
    SelectBaseInit,
    SelectBase,
    SelectRecipeInit,
    SelectRecipe,
    Execute,
    ContinueExecute,
    ShowDialog,
    ShowSortFilter,
    ShowWeaponInfo,
    LockTargetWeapon,
    CommonMenu,
    Translate // on the way out
};

// Where weapons are upgraded: one is picked, then how it is done. The server says whether it held. With the toggle on
// it goes on by itself until the weapon is what the player wants.
class WeaponUpgrade final : public WorkshopTabOf<WeaponUpgradeState>,
                            public IEventSystemWeaponItem,
                            public IEventSystemItemListBox
{
public:
    using State = WeaponUpgradeState;

    void Initialize(const Setting& setting) override;
    void OnTapBack() override;

    bool IsIdle() const override;
    bool IsExecute() const override { return IsState(State::Execute) || IsState(State::ContinueExecute); }
    bool IsShowInfo() const override { return IsState(State::ShowWeaponInfo); }
    bool IsShowAnyDialog() const override { return IsState(State::ShowDialog) || IsState(State::ShowSortFilter); }
    void SetTransDismantle() { _stateMachine.Next(State::Translate); }
    void UpdateMessage(); // what is said of the chosen recipe

    // ---- for lessons

    Handle<AppButton> GetExecButton() const { return _execButton; }
    // Of the newest weapon like that, to which the list rolls; a weapon id of 0 stands for any.
    Handle<AppButton> GetTargetItem(int64_t weaponId, int32_t upgradeCount);
    bool IsItemListBoxReady() const { return _itemListBox->IsReady(); }
    void SetItemListBoxScroll(bool isEnabled) { _itemListBox->SetScrollEnabled(isEnabled); }

private:
    using Recipe = WeaponRecipeSelect::Recipe;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override;

    Routine UpdateInit();
    Routine UpdateSelectBaseInit();
    Routine UpdateSelectBase();
    Routine UpdateSelectRecipeInit();
    Routine UpdateSelectRecipe();
    Routine UpdateExecute();
    Routine UpdateContinueExecute();

    bool IsState(State state) const { return _stateMachine.IsState(state); }
    void ShowStep(bool isRecipe);
    void ShowWeapon();
    void ShowExecButton();
    void WhenGearChanged() override;

    void OnTapWeaponItem(WeaponListItem* item) override;
    void OnPressWeaponItem(WeaponListItem* item) override;
    bool OnTapSortFilter() override;
    Routine WaitSortFilter();
    void OnTapRecipe(Recipe recipe);
    void OnTapContinueUpgrade(CommonCheckButton* button);
    void OnTapExecute();
    Routine AskOnce();
    Routine AskContinue();
    void ShowDialog(Ref<Dialog::Setting> dialog);
    void ShowWeaponInfo(const Ref<WeaponData>& weapon, const List<Ref<WeaponData>>& others);
    void LockTargetWeapon(const Ref<WeaponData>& weapon);

    // ---- an upgrade, step by step

    Reply<std::optional<bool>> Send(); // none when the server refused, which is told
    Routine ExecuteStartEffect(bool isLast, Handle<CommonNavigateCharacter> leaving = nullptr);
    void BeginResult(bool isSuccess);
    Routine ShowResult(bool isSuccess, bool isFirst);
    Routine WaitForTap(Recipe recipe); // none: there is nothing to share
    Routine ExecuteEndEffect(Handle<CommonNavigateCharacter> returning = nullptr);
    void EndRun();
    void ShowCutIn(const Handle<ClipPlayer>& shown);
    void Say(MstNavigatorTalkTypeEnum talk);
    void OnTapContinueCancel();

    Handle<SceneObject> _nullBaseSelect, _nullRecipeSelect; // the two steps
    Handle<ClipPlayer> _rootAnimation; // "Default", "Loop", "Next"
    Handle<ItemListBox> _itemListBox;
    Handle<SimpleWeaponInfo> _simpleWeaponInfo;
    Handle<WeaponRecipeSelect> _weaponRecipeSelect;
    Handle<WeaponContinueUpgradeHistoryList> _weaponContinueUpgradeHistoryList;
    Handle<Image> _weaponModelImage;
    Ref<const Template> _weaponUpgradeModel;
    Handle<AppButton> _execButton, _continueCancelButton;
    Handle<SceneObject> _execButtonText, _execButtonMax; // one of them: the weapon can't become better
    Handle<CommonCheckButton> _continueUpgradeButton;
    Handle<ClipPlayer> _continueCancelButtonAnimation; // "In", "Loop", "Out"
    Handle<ClipPlayer> _cutInUpgrade, _cutInSuccess, _cutInFail; // "Default", "Loop", "Out"

    Ref<WeaponData> _currentWeaponData;
    Handle<WeaponUpgradeModel> _model;
    MstNavigatorTalkTypeEnum _said{}; // it isn't said again after each window
    int32_t _targetUpgradeCnt = 0; // of the run
    bool _isContinueUpgrade = false, _isContinueCancel = false;
    bool _isExecute = false; // something was upgraded
};

} // namespace App
