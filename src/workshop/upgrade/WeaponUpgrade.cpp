/*
 * Runs the upgrade screen as a state machine: pick a weapon, pick a recipe, then try once
 * (Execute) or in a row (ContinueExecute). Each selecting step has an Init state that sets up the
 * picture before taps count. Both kinds of upgrade go through Send, BeginResult, ShowResult,
 * WaitForTap and ExecuteEndEffect, and EndRun leads back to one of the two steps. The weapon in
 * _currentWeaponData is looked up anew after changes, since the step shown, the list and the
 * button all follow from it.
 */
#include "workshop/upgrade/WeaponUpgrade.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/TapScreen.hpp"
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"
#include "gear/information/WeaponInfoLimitBreakBonusDialogContent.hpp"
#include "hub/gear/Equipment.hpp"
#include "hub/party/PartyStore.hpp"
#include "menus/home/HomeVisit.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"
#include "workshop/upgrade/WeaponUpgradeContinueCheckDialogContent.hpp"
#include "workshop/upgrade/WeaponUpgradeItemCheckDialogContent.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponUpgrade)

namespace
{

using TalkType = MstNavigatorTalkTypeEnum;
using CharaAnimation = CommonNavigateCharacter::CharaAnimationState;

// Null gives null, so it can be asked before a weapon is chosen.
Ref<WeaponData> Find(const WeaponData* weapon) // as the player has it now
{
    return weapon ? GetWeaponData(&Hub()->User(), weapon->UniqueIdx) : nullptr;
}

bool IsMax(const WeaponData* weapon) { return IsMaxUpgradeCnt(weapon, Master()); }

} // namespace

// ---- life

void WeaponUpgrade::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullBaseSelect, _nullRecipeSelect, _rootAnimation, _itemListBox, _simpleWeaponInfo,
        _weaponRecipeSelect, _weaponContinueUpgradeHistoryList, _weaponModelImage, _weaponUpgradeModel, _execButton,
        _continueCancelButton, _execButtonText, _execButtonMax, _continueUpgradeButton, _continueCancelButtonAnimation,
        _cutInUpgrade, _cutInSuccess, _cutInFail));
}

void WeaponUpgrade::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &WeaponUpgrade::UpdateInit});
    _stateMachine.Register(State::SelectBaseInit, {this, &WeaponUpgrade::UpdateSelectBaseInit});
    _stateMachine.Register(State::SelectBase, {this, &WeaponUpgrade::UpdateSelectBase});
    _stateMachine.Register(State::SelectRecipeInit, {this, &WeaponUpgrade::UpdateSelectRecipeInit});
    _stateMachine.Register(State::SelectRecipe, {this, &WeaponUpgrade::UpdateSelectRecipe});
    _stateMachine.Register(State::Execute, {this, &WeaponUpgrade::UpdateExecute});
    _stateMachine.Register(State::ContinueExecute, {this, &WeaponUpgrade::UpdateContinueExecute});
    UIUtil::AddListener(_execButton, {this, &WeaponUpgrade::OnTapExecute});
    UIUtil::AddListener(_continueCancelButton, {this, &WeaponUpgrade::OnTapContinueCancel});
}

void WeaponUpgrade::WhenDisabled()
{
    // The model is made by UpdateSelectRecipeInit when it is first needed, so there may be none to
    // destroy.
    if (_model)
        _model->GetSceneObject()->Destroy();
    WorkshopTabOf::WhenDisabled();
}

void WeaponUpgrade::Initialize(const Setting& setting)
{
    _setting = setting;
    // Say skips a topic that equals the last one, so the first greeting here stays silent.
    _said = TalkType::Upgrade; // on the way here
    // A weapon handed over by the caller wins; without one the earlier choice stays.
    _currentWeaponData = Find(setting.CurrentWeapon ? setting.CurrentWeapon : _currentWeaponData);
    ShowCutIn(nullptr);
    UIUtil::SetDisplay(_continueCancelButton, false);
    _weaponContinueUpgradeHistoryList->Clear();
    _continueUpgradeButton->Initialize(Message::Get(MstMessageTypeEnum::ContinueUpgrade), 0, _isContinueUpgrade);
    _continueUpgradeButton->OnTap = {this, &WeaponUpgrade::OnTapContinueUpgrade};
    _weaponRecipeSelect->OnTapRecipe = {this, &WeaponUpgrade::OnTapRecipe};

    _simpleWeaponInfo->OnTapInfo = {this, [this](const Ref<WeaponData>& weapon)
        { ShowDialog(WeaponInfoLimitBreakBonusDialogContent::MakeSetting(weapon->UniqueIdx)); }};
    _simpleWeaponInfo->OnTapAbility = {this,
        [this](const auto& abilities) { ShowDialog(WeaponInfoAbilityListDialogContent::MakeSetting(abilities)); }};
    _simpleWeaponInfo->OnPressItem = {this, [this](const Ref<WeaponData>& weapon) { ShowWeaponInfo(weapon, {}); }};
    _simpleWeaponInfo->OnTapLock = {this, &WeaponUpgrade::LockTargetWeapon};

    // Comes before ShowWeapon, which ends in ShowExecButton, and that reads from the visible step
    // what the button stands for.
    ShowStep(false);
    ShowWeapon();
    UIUtil::Restart(_rootAnimation, "Default"); // from the first picture on
    _stateMachine.Next(State::Init);
}

bool WeaponUpgrade::IsIdle() const
{
    // The Init states, the upgrades and whatever is opened on top don't count as idle, so taps
    // that ask this are ignored meanwhile.
    return WorkshopTabOf::IsIdle() && (IsState(State::SelectBase) || IsState(State::SelectRecipe));
}

void WeaponUpgrade::OnTapBack()
{
    // Back in a run asks it to stop instead of leaving the screen. From the recipes it goes back
    // to the weapons, and from there out; in other states it does nothing.
    if (IsState(State::ContinueExecute))
        OnTapContinueCancel();
    else if (IsState(State::SelectRecipe))
        _stateMachine.Next(State::SelectBaseInit);
    else if (IsState(State::SelectBase))
    {
        // Leaves the idle states first, so that nothing more can be started on the way out.
        // _isExecute tells whether an upgrade has succeeded in the meantime.
        _stateMachine.Next(State::Translate);
        Leave(_isExecute);
    }
}

// ---- the weapon

Routine WeaponUpgrade::UpdateInit()
{
    while (!_setting.Parent) // not set up yet
        co_yield Frame();
    ItemListBox::Setting list{.Type = ItemListBox::Type::UpgradeWeapon,
        .Party = Hub<PartyStore>()->GetCurrentPartyData(),
        .SortParam = MakeRef<SortParam>(SortParam::Load("WeaponCustomUpgradeSortType", SortParam::Type::Rarity))};
    // Lessons use a fixed order and an empty filter in place of the sort setting loaded above.
    if (_setting.IsTutorial)
    {
        list.SortParam = MakeRef<SortParam>(SortParam::Type::Index);
        list.FilterParam = MakeRef<FilterParam>();
    }
    if (_currentWeaponData)
    {
        list.CheckIds = {_currentWeaponData->UniqueIdx};
        list.GridFocusIdx = _currentWeaponData->UniqueIdx;
    }
    _itemListBox->Initialize(GetSceneObject(), list);
    _stateMachine.Next(State::SelectBaseInit);
}

Routine WeaponUpgrade::UpdateSelectBaseInit()
{
    ShowStep(false);
    _weaponRecipeSelect->ClearSelectedRecipe();
    ShowWeapon();
    if (!UIUtil::GetNormalizedTime(_rootAnimation, "Default")) // a tab that opens has begun with it
        UIUtil::Restart(_rootAnimation, "Default");
    co_yield UIUtil::WaitForNormalizedTime(_rootAnimation, "Default");
    UIUtil::PlaySafe(_rootAnimation, "Loop");
    _stateMachine.Next(State::SelectBase);
}

Routine WeaponUpgrade::UpdateSelectBase()
{
    while (!_itemListBox->IsReady())
        co_yield Frame();
    // Repeated on purpose: ShowWeapon leaves the list out until it is ready, so the mark on the
    // chosen weapon is set here.
    ShowWeapon();
    Say(TalkType::Upgrade);
    NowLoading::Instance()->Hide();
}

void WeaponUpgrade::ShowStep(bool isRecipe)
{
    UIUtil::SetDisplay(_nullBaseSelect, !isRecipe);
    UIUtil::SetDisplay(_nullRecipeSelect, isRecipe);
    UIUtil::SetDisplay(_continueUpgradeButton, isRecipe);
    // Shown in both steps, because ExecuteStartEffect hides it and nothing else brings it back.
    UIUtil::SetDisplay(_execButton, true);
}

void WeaponUpgrade::ShowWeapon()
{
    // Looked up again first, so that the panel, the list and the button below show the same,
    // present state.
    _currentWeaponData = Find(_currentWeaponData);
    UIUtil::SetDisplay(_simpleWeaponInfo, bool(_currentWeaponData));
    if (_currentWeaponData)
        _simpleWeaponInfo->Initialize({.Mode = SimpleWeaponInfo::Mode::WeaponCustom,
            .SubMode = SimpleWeaponInfo::SubMode::WeaponUpgrade,
            .Weapon = _currentWeaponData,
            .PartyData = Hub<PartyStore>()->GetCurrentPartyData(),
            .OnParentReady = {this, &WeaponUpgrade::IsIdle}});
    if (_itemListBox->IsReady())
    {
        const int64_t id = FieldOf(_currentWeaponData, &WeaponData::UniqueIdx);
        _itemListBox->SetSelectTarget(ItemListBox::ItemType::Weapon, id, id > 0, true);
        _itemListBox->AddCheckIds(id); // also while the list is built anew
    }
    ShowExecButton();
}

void WeaponUpgrade::ShowExecButton()
{
    // The limit matters just while a weapon is being picked. At the recipes IsValid decides
    // instead: it also covers the limit, as a weapon at its limit has no recipe. So a weapon at
    // its limit shows the other label and a dead button in the first step.
    const bool isRecipe = _nullRecipeSelect->IsActive(), isMax = !isRecipe && IsMax(_currentWeaponData);
    UIUtil::SetDisplay(_execButtonText, !isMax);
    UIUtil::SetDisplay(_execButtonMax, isMax);
    UIUtil::SetButtonInteractable(
        _execButton, isRecipe ? _weaponRecipeSelect->IsValid() : _currentWeaponData && !isMax);
}

void WeaponUpgrade::WhenGearChanged()
{
    // Set before the rebuild, so that the list stays where the player has scrolled to.
    _itemListBox->SetHoldPosition(true);
    _itemListBox->ReCreateList();
}

void WeaponUpgrade::OnTapWeaponItem(WeaponListItem* item)
{
    // IsIdle alone would let taps through at the recipes too, and a cell may be without a weapon.
    if (!IsIdle() || !IsState(State::SelectBase) || !item->GetWeaponData())
        return;
    _currentWeaponData = item->GetWeaponData();
    ShowWeapon();
}

void WeaponUpgrade::OnPressWeaponItem(WeaponListItem* item)
{
    if (IsState(State::SelectBase) && !_setting.IsTutorial)
        ShowWeaponInfo(item->GetWeaponData(), _itemListBox->GetCurrentWeaponList());
}

// ---- what opens over it

void WeaponUpgrade::ShowDialog(Ref<Dialog::Setting> dialog)
{
    // The dialog is held by value in the lambda, because the routine is started after this
    // method's argument is gone.
    DoAside(State::ShowDialog, {this, [dialog] { return DialogManager::OpenModal(dialog); }});
}

void WeaponUpgrade::ShowWeaponInfo(const Ref<WeaponData>& weapon, const List<Ref<WeaponData>>& others)
{
    if (weapon)
        DoAside(State::ShowWeaponInfo, {this, [this, weapon, others] { return ShowInformation(weapon, others); }});
}

void WeaponUpgrade::LockTargetWeapon(const Ref<WeaponData>& weapon)
{
    DoAside(State::LockTargetWeapon, {this, [this, weapon] { return ChangeLock(weapon); }});
}

bool WeaponUpgrade::OnTapSortFilter()
{
    // The result tells the caller whether the tap was taken; during an upgrade or another dialog
    // it is not.
    if (!IsIdle())
        return false;
    DoAside(State::ShowSortFilter, {this, &WeaponUpgrade::WaitSortFilter});
    return true;
}

Routine WeaponUpgrade::WaitSortFilter()
{
    co_yield Frame(); // it opens
    while (_itemListBox->IsShowDialog())
        co_yield Frame();
}

// ---- how it is done

Routine WeaponUpgrade::UpdateSelectRecipeInit()
{
    co_yield UIUtil::WaitForNormalizedTime(_rootAnimation, "Next");
    UIUtil::PlaySafe(_rootAnimation, "Loop");
    // Must precede ShowExecButton, which otherwise would still judge the weapon instead of the
    // recipe.
    ShowStep(true);
    _weaponRecipeSelect->Initialize(_currentWeaponData);
    ShowExecButton();
    if (!_model)
        _model = Instantiate<WeaponUpgradeModel>(_weaponUpgradeModel);
    // The model is loaded again just for another kind of weapon. After an upgrade of the same
    // weapon it merely returns to its resting loop.
    if (_model->GetWeaponId() != _currentWeaponData->WeaponId)
    {
        // Hidden while loading, or the picture would still show the weapon before.
        UIUtil::SetDisplay(_weaponModelImage, false);
        _model->Initialize(_currentWeaponData->WeaponId);
        while (!_model->Ready())
            co_yield Frame();
        _weaponModelImage->SetPicture(_model->GetRenderTexture()->Show());
    }
    else
        _model->PlayAnimation("Pos01Loop");
    UIUtil::SetDisplay(_weaponModelImage, true);
    UpdateMessage();
    _stateMachine.Next(State::SelectRecipe);
}

Routine WeaponUpgrade::UpdateSelectRecipe()
{
    ShowExecButton(); // whatever the player has seen to in between
    return {};
}

void WeaponUpgrade::OnTapRecipe(Recipe)
{
    ShowExecButton();
    UpdateMessage();
}

void WeaponUpgrade::UpdateMessage()
{
    const auto& recipe = _weaponRecipeSelect->GetRecipe();
    if (!recipe)
        return Say(TalkType::Upgrade);
    // Asked before the rate, since a good chance is of no use if the upgrade can't be made.
    if (!_weaponRecipeSelect->IsValid())
        return Say(TalkType::ShortageMaterial);
    // The bounds belong to the higher step: 100 gives RateOneHundred, 50 and 72 give
    // RateOverFifty, 49.5 gives RateUnderFifty.
    const float rate = GetSuccessRateWithRankBonus(*recipe);
    Say(rate >= 100 ? TalkType::RateOneHundred : rate >= 50 ? TalkType::RateOverFifty : TalkType::RateUnderFifty);
}

void WeaponUpgrade::Say(MstNavigatorTalkTypeEnum talk)
{
    const auto& person = _setting.WeaponCustomCharacter;
    // The exchange comes last in the condition, so a topic is remembered as said just when
    // messages are displayed. Choosing among recipes with similar rates therefore doesn't restart
    // the same line.
    if (person && person->IsDispMessage() && std::exchange(_said, talk) != talk)
        person->PlayMessageAnimation("Default", talk, false);
}

void WeaponUpgrade::OnTapContinueUpgrade(CommonCheckButton* button)
{
    // Guards against a change during the run, although the button is hidden then.
    if (!IsState(State::SelectRecipe))
        return;
    _isContinueUpgrade = !_isContinueUpgrade;
    button->SetCheckMark(_isContinueUpgrade);
}

void WeaponUpgrade::OnTapExecute()
{
    if (!IsIdle())
        return;
    if (IsState(State::SelectBase))
    {
        UIUtil::Restart(_rootAnimation, "Next");
        // The "Next" clip restarted above is awaited by the state that follows.
        _stateMachine.Next(State::SelectRecipeInit);
    }
    else if (std::exchange(_setting.IsTutorial, false))
        _stateMachine.Next(State::Execute);
    else if (_weaponRecipeSelect->IsValid())
        DoAside(State::ShowDialog, {this, _isContinueUpgrade ? &WeaponUpgrade::AskContinue : &WeaponUpgrade::AskOnce});
}

Routine WeaponUpgrade::AskOnce()
{
    // This runs beside the state machine, so Yes sets the state to go to once the dialog has
    // closed. With another answer _backState stays as it was and the player is back at the
    // recipes.
    if (co_await DialogManager::Ask(WeaponUpgradeItemCheckDialogContent::MakeSetting(
            _weaponRecipeSelect->GetRecipe(), _weaponRecipeSelect->IsSupported()))
        == Dialog::ButtonType::Yes)
        _backState = State::Execute;
}

Routine WeaponUpgrade::AskContinue()
{
    // Shared with the dialog, which fills in the upgrade count to reach; it is read after Yes.
    const Answer<int32_t> target;
    if (co_await DialogManager::Ask(WeaponUpgradeContinueCheckDialogContent::MakeSetting(_currentWeaponData,
            _weaponRecipeSelect->GetRecipe()->RecipeType, _weaponRecipeSelect->IsSupported(), target))
        != Dialog::ButtonType::Yes)
        co_return;
    _targetUpgradeCnt = *target;
    _backState = State::ContinueExecute;
}

// ---- an upgrade

Routine WeaponUpgrade::UpdateExecute()
{
    const Recipe recipe = _weaponRecipeSelect->GetRecipe();
    const auto answer = co_await Send();
    // Send has already told the player. Nothing has been animated yet, so going back to the
    // recipes is enough, and their Initialize lifts the busy lock.
    if (!answer)
    {
        _stateMachine.Next(State::SelectRecipeInit);
        co_return;
    }
    const bool isSuccess = *answer;
    const auto person = _setting.WeaponCustomCharacter;
    co_yield ExecuteStartEffect(false, person);
    // Waits until the start effect is over, as the request was answered before it and a header
    // that changes early would give something away.
    OnUpdateHeader();
    BeginResult(isSuccess);
    // Passing false means that a failed single upgrade skips the entrance of the info panel, while
    // a success plays it.
    co_yield ShowResult(isSuccess, false);
    if (person)
    {
        UIUtil::SetDisplay(person, true);
        // Set by hand because the message goes out through SetMessage, not through Say; otherwise
        // Say would compare the next topic with an outdated one.
        _said = isSuccess ? TalkType::Success : TalkType::Failure;
        if (person->IsDispMessage())
            person->SetMessage(_said);
        co_yield person->WaitForPlayAnimation(CharaAnimation::Pos02To01);
    }
    // A null recipe keeps WaitForTap from announcing the result through OnUpgradeWait, so failures
    // aren't offered there.
    co_yield WaitForTap(isSuccess ? recipe : nullptr);
    co_yield ExecuteEndEffect(person);
    EndRun();
}

// Each round is one attempt. Only a success that reaches the target, an empty purse, the player or the server end it.
Routine WeaponUpgrade::UpdateContinueExecute()
{
    // May still be set from the run before.
    _isContinueCancel = false;
    // Called once in a run: before the effects if this attempt finishes it, else after the last
    // result.
    const auto hideCancel = [this]
    {
        UIUtil::SetButtonInteractable(_continueCancelButton, false);
        UIUtil::PlaySafe(_continueCancelButtonAnimation, "Out");
    };
    for (bool isFirst = true;; isFirst = false)
    {
        // A copy, since UpdateWeaponAndRecipe replaces the selected recipe before WaitForTap needs
        // the one that was used.
        const Recipe recipe = _weaponRecipeSelect->GetRecipe();
        const auto answer = co_await Send();
        // Leaves the loop for the cleanup below it, which has to happen after a refused request as
        // well.
        if (!answer)
            break;
        OnUpdateHeader();
        const bool isSuccess = *answer;
        const auto weapon = Find(_currentWeaponData);
        // Taken from the weapon after the answer. With a target of 5, a success from 4 to 5
        // finishes the run, while a failure at 4 doesn't, however often it happens.
        const bool isFinish = isSuccess && (weapon->UpgradeCnt >= _targetUpgradeCnt || IsMax(weapon));
        // A run that reaches its target at the first attempt has nothing to cancel, so the button
        // doesn't appear.
        if (isFirst && !isFinish)
        {
            UIUtil::SetDisplay(_continueCancelButton, true);
            UIUtil::SetButtonInteractable(_continueCancelButton, true);
            co_yield UIUtil::WaitForPlayAnimation(_continueCancelButtonAnimation, "In");
            UIUtil::PlaySafe(_continueCancelButtonAnimation, "Loop");
        }
        if (isFinish)
            hideCancel();
        // The long effect frames the run. Attempts in between go straight from the answer to the
        // result.
        if (isFirst || isFinish)
            co_yield ExecuteStartEffect(isFinish);
        BeginResult(isSuccess);
        Say(isSuccess ? TalkType::Success : TalkType::Failure);
        co_yield _weaponContinueUpgradeHistoryList->AddResult(isSuccess, recipe);
        co_yield ShowResult(isSuccess, isFirst);
        co_yield Seconds{isSuccess ? 1.5f : 1.0f};

        // A success raises the upgrade count, so recipes and costs are fetched anew. After a
        // failure the recipe still fits, and what is left to ask is whether the player can pay
        // again.
        const bool isNext = !isFinish
            && (isSuccess ? _weaponRecipeSelect->UpdateWeaponAndRecipe(weapon) : _weaponRecipeSelect->IsValid());
        // Looked at after the pause, so a tap during the animations still stops the run before
        // another request. The attempt already sent is always shown to its end.
        if (isNext && !_isContinueCancel)
            continue;
        if (!isFinish)
            hideCancel();
        co_yield WaitForTap(isSuccess ? recipe : nullptr);
        co_yield ExecuteEndEffect();
        break;
    }
    // Both ways out of the loop arrive here. After a refused request a cut-in of an earlier
    // attempt may still be visible, as ExecuteEndEffect was skipped.
    _weaponContinueUpgradeHistoryList->Clear();
    UIUtil::SetDisplay(_continueCancelButton, false);
    ShowCutIn(nullptr);
    EndRun();
}

void WeaponUpgrade::EndRun()
{
    _currentWeaponData = Find(_currentWeaponData);
    _itemListBox->SetGridFocusIndex(FieldOf(_currentWeaponData, &WeaponData::UniqueIdx)); // it may have moved far
    _itemListBox->ReCreateList();
    // SelectRecipeInit reads the weapon without a check, so it may be entered just with one; a
    // weapon at its limit has no recipe left to choose either.
    const bool canGoOn = _currentWeaponData && !IsMax(_currentWeaponData);
    _stateMachine.Next(canGoOn ? State::SelectRecipeInit : State::SelectBaseInit);
}

void WeaponUpgrade::OnTapContinueCancel()
{
    if (!IsState(State::ContinueExecute))
        return;
    // Only a request to stop: UpdateContinueExecute reads it between attempts, as what has been
    // sent can't be taken back.
    _isContinueCancel = true;
    UIUtil::SetButtonInteractable(_continueCancelButton, false);
}

// Gives nothing if the request failed, else whether the upgrade worked. An upgrade that goes wrong
// is thus an answer too, and callers must check the optional before the bool in it.
Reply<std::optional<bool>> WeaponUpgrade::Send()
{
    // Both locks come before the first wait, because the recipe is read after it and must be the
    // one the player has confirmed.
    UIUtil::SetButtonInteractable(_execButton, false);
    _weaponRecipeSelect->SetStateBusy(true);
    co_yield HomeVisit::CheckReloginAndWait();
    OnExecute();
    const auto answer = co_await Hub<Equipment>()->SendWeaponUpgrade(_currentWeaponData->UniqueIdx,
        _weaponRecipeSelect->GetRecipe()->Id, _weaponRecipeSelect->IsSupported(),
        _weaponRecipeSelect->GetContributionBonus());
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        OnUpgradeTapScreen(); // everything that was hidden for the result comes back
        co_return std::nullopt;
    }
    const bool isSuccess = answer->UpgradeResult == Equipment::WeaponUpgradeResult::UpgradeSuccess;
    // Added up over all attempts, so a later failure doesn't wipe out an earlier success when
    // Leave is told.
    _isExecute |= isSuccess;
    OnUpgrade(isSuccess);
    co_return isSuccess;
}

// The navigator is sent off just if one is given. A run gives none, as she goes on commenting on
// each attempt through Say.
Routine WeaponUpgrade::ExecuteStartEffect(bool isLast, Handle<CommonNavigateCharacter> leaving)
{
    UIUtil::SetDisplay(_execButton, false);
    UIUtil::SetDisplay(_continueUpgradeButton, false);
    AudioManager::PlaySe(SeMap::BundleCue::Se_WeaponUpgrade_01);
    _weaponRecipeSelect->PlayExecuteAnimation(isLast);
    // These waits run one after the other: the model goes, then the navigator, and then the cut-in
    // has the screen to itself.
    co_yield _model->WaitForPlayAnimation("Pos01Out");
    if (leaving)
        co_yield leaving->WaitForPlayAnimation(CharaAnimation::Pos02Out);
    UIUtil::SetDisplay(leaving, false);
    ShowCutIn(_cutInUpgrade);
    co_yield UIUtil::WaitForPlayAnimation(_cutInUpgrade, "Default");
}

void WeaponUpgrade::BeginResult(bool isSuccess)
{
    // Starts everything without waiting, so that callers can let the history and the info panel
    // move at the same time.
    const auto& cutIn = isSuccess ? _cutInSuccess : _cutInFail;
    AudioManager::PlaySe(
        isSuccess ? SeMap::BundleCue::Se_WeaponUpgrade_Success : SeMap::BundleCue::Se_WeaponUpgrade_Failure);
    ShowCutIn(cutIn);
    cutIn->Restart("Default");
    _model->PlayAnimation("Pos01ToOut02");
}

Routine WeaponUpgrade::ShowResult(bool isSuccess, bool isFirst)
{
    co_yield _weaponRecipeSelect->PlayResultAnimation(isSuccess, isFirst);
    // Queued, so that the loop follows the "Default" clip begun in BeginResult and doesn't cut it
    // short.
    UIUtil::PlaySafeQueued(isSuccess ? _cutInSuccess : _cutInFail, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

Routine WeaponUpgrade::WaitForTap(Recipe recipe)
{
    const auto tap = Instantiate<TapScreen>(Template::Find("workshop/TapScreen"), _setting.Parent);
    tap->Show();
    if (recipe)
    {
        const auto shared = MakeRef<WeaponCustomSnsSetting>();
        shared->UpgradeRecipe = recipe;
        // Goes out while the tap screen is up, together with its object, so that the listener can
        // place something on it.
        OnUpgradeWait(shared, tap->GetSceneObject());
    }
    co_yield tap->WaitForTap();
    // The counterpart of OnExecute in Send, which on a refused request calls it itself.
    OnUpgradeTapScreen();
    if (tap)
        tap->Dismiss(true);
}

Routine WeaponUpgrade::ExecuteEndEffect(Handle<CommonNavigateCharacter> returning)
{
    // Whichever cut-in is visible tells how the attempt ended, so this has to be read before
    // ShowCutIn hides them all.
    const Handle<ClipPlayer> cutIn = _cutInSuccess->GetSceneObject()->IsActive() ? _cutInSuccess : _cutInFail;
    cutIn->Restart("Out");
    _model->PlayAnimation("Pos02ToPos01");
    if (returning)
        co_yield returning->WaitForPlayAnimation(CharaAnimation::Pos01ToPos02);
    // The cut-in has been playing "Out" beside the navigator, so just the rest of it is waited
    // for.
    co_yield UIUtil::WaitForNormalizedTime(cutIn, "Out");
    ShowCutIn(nullptr);
}

void WeaponUpgrade::ShowCutIn(const Handle<ClipPlayer>& shown)
{
    // At most one of the three is left visible; null matches none and hides them all.
    for (const auto& cutIn : {_cutInUpgrade, _cutInSuccess, _cutInFail})
        UIUtil::SetDisplay(cutIn, cutIn == shown);
}

// ---- for lessons

Handle<AppButton> WeaponUpgrade::GetTargetItem(int64_t weaponId, int32_t upgradeCount)
{
    Ref<WeaponData> newest;
    // Of several that fit, the one with the highest UniqueIdx is taken: of 12 and 30 it is 30. A
    // weaponId of 0 accepts any kind, but the upgrade count has to match.
    for (const auto& weapon : _itemListBox->GetCurrentWeaponList())
        if (weapon->UpgradeCnt == upgradeCount && (weaponId == 0 || weapon->WeaponId == weaponId)
            && (!newest || newest->UniqueIdx < weapon->UniqueIdx))
            newest = weapon;
    if (!newest)
        return nullptr;
    _itemListBox->SetGridFocusIndex(newest->UniqueIdx); // it may lie far down
    _itemListBox->ReCreateList();
    // Searched after the rebuild, since the list has cells for the part in view. If no cell holds
    // the weapon, the caller gets null, just as when none fits.
    for (const auto& cell : _itemListBox->GetItemListItems())
        if (const auto item = cell->GetWeaponItem(); item && item->GetWeaponData() == newest)
            return item->GetAppButton();
    return nullptr;
}

} // namespace App
