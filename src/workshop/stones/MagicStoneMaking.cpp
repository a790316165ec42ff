/*
 * Drives the states shared by the tabs that make stones. Initialize enters Wait, which runs the
 * tab's Begin and then opens Idle, the state in which the player may choose. The execute button
 * starts Make, which is expected to call Ask, send its request, call ShowResult and then pick the
 * next state itself.
 */
#include "workshop/stones/MagicStoneMaking.hpp"

#include "audio/AudioManager.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"

namespace App
{

void MagicStoneMaking::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_execButton, _nullChoice, _cutInUpgrade, _cutIn));
}

void MagicStoneMaking::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &MagicStoneMaking::UpdateWait});
    const auto make = [this]
    {
        if (CanChoose())
            Do({this, &MagicStoneMaking::Make});
    };
    UIUtil::AddListener(_execButton, {this, make});
}

void MagicStoneMaking::Initialize(const Setting& setting)
{
    _setting = setting;
    UIUtil::SetDisplay(_nullChoice, false);
    UIUtil::SetDisplay(_cutInUpgrade, false);
    UIUtil::SetDisplay(_cutIn, false);
    _stateMachine.Next(State::Wait);
}

Routine MagicStoneMaking::UpdateWait()
{
    NowLoading::Instance()->Hide();
    UIUtil::SetDisplay(_nullChoice, true);
    co_yield Begin();
    // Comes only after Begin has ended, so taps are refused while the tab is still filling.
    _stateMachine.Next(State::Idle);
}

void MagicStoneMaking::OnTapBack()
{
    // At the result, going back presses the panel's button. While a dialog or the work is on,
    // neither branch applies and the tap is dropped.
    if (_stateMachine.IsState(State::Result))
        _cutIn->OnTapOk();
    else if (CanChoose())
        Leave(_isExecute);
}

void MagicStoneMaking::ShowDialog(const Ref<Dialog::Setting>& dialog)
{
    if (CanChoose())
        DoAside(State::ShowDialog, {this, [dialog] { return DialogManager::OpenModal(dialog); }});
}

Reply<bool> MagicStoneMaking::Ask(Ref<Dialog::Setting> question)
{
    _stateMachine.Next(State::ShowDialog);
    const bool isAgreed = co_await DialogManager::Ask(question) == Dialog::ButtonType::Yes;
    // After a No the tab is in Idle again and the caller can simply return. After a Yes it stays
    // in Execute until the caller moves it on.
    _stateMachine.Next(isAgreed ? State::Execute : State::Idle);
    if (isAgreed)
        OnExecute();
    co_return isAgreed;
}

Routine MagicStoneMaking::ShowResult(int32_t code, Items items, Ref<WeaponCustomSnsSetting> share)
{
    // No items means failure. The choice hasn't been hidden yet, so the tab looks as before once
    // the message is closed.
    if (items.empty())
    {
        co_yield DialogManager::TellFailure(code);
        OnUpgradeTapScreen();
        co_return;
    }
    using Place = CommonNavigateCharacter::CharaAnimationState;
    const auto navigator = _setting.WeaponCustomCharacter;
    AudioManager::PlaySe(SeMap::BundleCue::Se_WeaponUpgrade_01);
    navigator->PlayMessageAnimation("Out", MstNavigatorTalkTypeEnum::Invalid, false);
    co_yield LeaveChoice();
    // LeaveChoice may be overridden without hiding this, so it is hidden here in any case.
    UIUtil::SetDisplay(_nullChoice, false);
    UIUtil::SetDisplay(navigator, false);
    UIUtil::SetDisplay(_cutInUpgrade, true);
    co_yield UIUtil::WaitForPlayAnimation(_cutInUpgrade, "Default");
    UIUtil::SetDisplay(_cutInUpgrade, false);
    // From now on OnTapBack tells Leave that something was made.
    _isExecute = true;
    OnUpdateHeader();

    AudioManager::PlaySe(SeMap::BundleCue::Se_WeaponUpgrade_Success);
    _cutIn->Initialize(items);
    WhenShown(items);
    UIUtil::SetDisplay(navigator, true);
    navigator->SetMessage(MstNavigatorTalkTypeEnum::Success);
    co_yield navigator->WaitForPlayAnimation(Place::Pos02To01);
    co_yield LetLook(share);
    co_yield _cutIn->WaitForFinish();
    OnUpgradeTapScreen();
    co_yield navigator->WaitForPlayAnimation(Place::Pos01ToPos02);
    OnUpgrade(true);
}

Routine MagicStoneMaking::LeaveChoice()
{
    UIUtil::SetDisplay(_nullChoice, false);
    return _setting.WeaponCustomCharacter->WaitForPlayAnimation(CommonNavigateCharacter::CharaAnimationState::Pos02Out);
}

Routine MagicStoneMaking::LetLook(Ref<WeaponCustomSnsSetting> share)
{
    // Returns at once; ShowResult then waits for the panel's button. The Result state is what lets
    // OnTapBack press it.
    _stateMachine.Next(State::Result);
    OnUpgradeWait(share, nullptr);
    return {};
}

} // namespace App
