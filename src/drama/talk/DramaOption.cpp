/*
 * Drives the story's menu through a state machine. Open notes a request, which Update takes up in
 * Ready; the menu then plays in, waits in Idle for taps, and plays out back to Ready. Skip and Sns
 * are side states, entered from Idle, in which the other buttons' handlers do nothing. Speed, auto
 * and skip change the settings shared with the rest of the story. Skipping and pictures can each
 * be barred for the whole story or for the moment, and the lasting bar outranks the passing one.
 */
#include "drama/talk/DramaOption.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaLogWindow.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "drama/talk/ShareStory.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaOption)

namespace
{

constexpr Colour Grey{0.5f, 0.5f, 0.5f};

// Null when no story runs as well as when its settings aren't there yet, so callers have one check
// for both.
Ref<DramaSystemRuntimeSetting> GetSetting()
{
    const auto drama = DramaSystem::Instance();
    return drama ? drama->GetSetting() : nullptr;
}

void Tint(QelUICanvasGroupColor* group, bool isDisabled)
{
    if (group)
        group->color = isDisabled ? Grey : Colour();
}

Routine PlayThrough(Handle<ClipPlayer> player, std::string clip)
{
    UIUtil::StopSafe(player);
    co_yield UIUtil::WaitForPlayAnimation(player, clip);
    // "Out" has nothing after it, while "In" goes over to the loop.
    if (clip == "In")
        UIUtil::PlaySafe(player, "Loop");
}

} // namespace

void DramaOption::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_speedButton, _speedText, _logButton, _skipButton, _autoButton, _autoText, _closeButton,
        _snsButtonObj, _snsButton, _skipButtonColor, _snsButtonColor, _speedActiveObj, _autoActiveObj,
        _dramaSkipCheckDialogContent, _skipRefusal, _animations, _captureRenderRoot));
}

void DramaOption::OnAwake()
{
    DramaPart::OnAwake();
    _stateMachine.Register(State::Init, {this, &DramaOption::UpdateInit});
    _stateMachine.Register(State::Show, {this, &DramaOption::UpdateShow});
    _stateMachine.Register(State::Hide, {this, &DramaOption::UpdateHide});
    _stateMachine.Register(State::Skip, {this, &DramaOption::UpdateSkip});
    OnUpdate.Add({this, &DramaOption::Update});
}

void DramaOption::Update()
{
    // A request made during Init or Hide stays noted and is taken up once the state is Ready.
    if (_isRequestOpen && _stateMachine.IsState(State::Ready))
    {
        _isRequestOpen = false;
        _stateMachine.Next(State::Show);
    }
    _stateMachine.Update();
}

// ---- coming and going

Routine DramaOption::UpdateInit()
{
    UIUtil::AddListener(_speedButton, {this, &DramaOption::OnClickSpeedButton});
    UIUtil::AddListener(_logButton, {this, &DramaOption::OnClickLogButton});
    UIUtil::AddListener(_skipButton, {this, &DramaOption::OnClickSkipButton});
    UIUtil::AddListener(_autoButton, {this, &DramaOption::OnClickAutoButton});
    UIUtil::AddListener(_closeButton, {this, &DramaOption::OnCloseButton});
    // PreExec and PostExec take the menu's buttons off the screen and put them back around the
    // capture.
    if (_snsButton)
        _snsButton->Setup({.CaptureRenderRoot = _captureRenderRoot,
            .OnParentReady = {this, &DramaOption::IsSnsReady},
            .OnClickCallback = {this, &DramaOption::OnSnsClick},
            .PreExec = {this, [this] { SetDisplayButtons(false); }},
            .PostExec = {this, [this] { SetDisplayButtons(true); }},
            .OnFinishCallback = {this, &DramaOption::OnSnsFinish}});
    SetDisplayButtons(false);
    SetInteractable(false);
    // The log window ignores Show until it has been initialized, so that is done before the log
    // button can be reached.
    if (const auto log = DramaSystem::Instance()->DramaLogWindow())
        log->Initialize();
    _stateMachine.ReserveNext(State::Ready);
    co_return;
}

void DramaOption::Open(Handle<DramaMeatballMenu> meatball, bool isRecollection)
{
    _meatball = meatball;
    // The dots go at once, even if the menu itself has to wait for Ready. The handle is used
    // without a check, so callers must pass a valid one.
    _meatball->Hide();
    _isRecollection = isRecollection;
    _isRequestOpen = true;
}

Routine DramaOption::UpdateShow()
{
    // ShowSpeed and ShowAuto use the settings unchecked, so they must exist before going on.
    while (!GetSetting())
        co_yield Frame{};
    ShowSpeed();
    ShowAuto();
    Tint(_skipButtonColor, _skipDisable);
    Tint(_snsButtonColor, _snsDisable);
    // No tap counts until "In" has ended; the back key is added after that too.
    SetInteractable(false);
    SetDisplayButtons(true);
    co_yield PlayAll("In");
    SetInteractable(true);
    AppPrefs::SetDramaOptionClosed(false);
    _backKey.Push(this, {this, &DramaOption::OnCloseButton});
    _stateMachine.ReserveNext(State::Idle);
}

Routine DramaOption::UpdateHide()
{
    _backKey.Pop(this);
    SetInteractable(false);
    co_yield PlayAll("Out");
    SetDisplayButtons(false);
    // The exchange also clears the flag, so the next closing by the player is remembered again.
    if (!std::exchange(_isForced, false))
        AppPrefs::SetDramaOptionClosed(true);
    if (_meatball)
        _meatball->Show();
    _stateMachine.ReserveNext(State::Ready);
}

Routine DramaOption::ForceHide(bool)
{
    // In Ready there is nothing to close, and in Init nothing has been shown yet.
    if (IsClosed() || _stateMachine.IsState(State::Init))
        co_return;
    // If the player has already begun to close the menu, the state is Hide, the flag is false and
    // UpdateHide still stores the closing.
    _isForced = !_stateMachine.IsState(State::Hide);
    _stateMachine.Next(State::Hide);
    // Returns control once "Out" has been played and UpdateHide has brought the state to Ready.
    while (!IsClosed())
        co_yield Frame{};
}

Routine DramaOption::PlayAll(std::string clip)
{
    std::vector<Routine> plays;
    // Each player gets its own routine, so one with a short "In" starts its loop without waiting
    // for the others.
    for (const auto& player : _animations)
        plays.push_back(PlayThrough(player, clip));
    return Zip(std::move(plays));
}

void DramaOption::SetDisplayButtons(bool isShown)
{
    for (const auto& button : AllButtons())
        UIUtil::SetDisplay(button, isShown);
    // The picture button isn't among AllButtons, and during a recollection it stays hidden.
    UIUtil::SetDisplay(_snsButtonObj, isShown && !_isRecollection);
}

void DramaOption::SetInteractable(bool isInteractable)
{
    // The skip button goes dead under a passing bar alone. With _skipDisable true and the constant
    // false it can't be tapped; with both true it can, so that the tap brings the refusal.
    for (const auto& button : AllButtons())
        UIUtil::SetButtonInteractable(
            button, isInteractable && (button != _skipButton || !_skipDisable || _skipDisableConstant));
    if (_snsButton)
        _snsButton->SetEnable(isInteractable && !_snsDisableConstant && !_snsDisable);
}

// ---- what the buttons do

void DramaOption::ShowSpeed()
{
    UIUtil::SetText(_speedText, Text(GetSetting()->TextSpeedName));
    UIUtil::SetDisplay(_speedActiveObj, !GetSetting()->IsTextSpeedDefault());
}

void DramaOption::ShowAuto()
{
    UIUtil::SetText(_autoText, Text(GetSetting()->AutoName));
    UIUtil::SetDisplay(_autoActiveObj, GetSetting()->IsAuto);
}

void DramaOption::ToggleAuto()
{
    GetSetting()->ToggleAuto();
    ShowAuto();
    // The talk windows show an auto icon of their own, which has to follow the setting.
    if (const auto talk = DramaSystem::Instance()->DramaTalk())
        GetSetting()->IsAuto ? talk->ShowAutoIcon() : talk->HideAutoIcon();
}

void DramaOption::OnClickSpeedButton()
{
    if (!_stateMachine.IsState(State::Idle) || !GetSetting())
        return;
    GetSetting()->ToggleTextSpeed();
    ShowSpeed();
}

void DramaOption::OnClickAutoButton()
{
    if (_stateMachine.IsState(State::Idle) && GetSetting())
        ToggleAuto();
}

void DramaOption::OnClickLogButton()
{
    const auto setting = GetSetting();
    // While a skip is under way the log can't be opened.
    if (!_stateMachine.IsState(State::Idle) || !setting || setting->SkipToBranch || setting->SkipToEnd)
        return;
    // Auto is switched off before the log opens, and it isn't switched on again when the log
    // closes.
    if (setting->IsAuto)
        ToggleAuto();
    const auto drama = DramaSystem::Instance();
    if (const auto log = drama->DramaLogWindow())
        log->Show(drama->GetDramaLogger().GetLog());
    // This closing isn't forced, so UpdateHide stores the menu as closed.
    _stateMachine.Next(State::Hide);
}

void DramaOption::OnCloseButton()
{
    if (_stateMachine.IsState(State::Idle))
        _stateMachine.Next(State::Hide);
}

// ---- skipping

void DramaOption::OnClickSkipButton()
{
    const auto setting = GetSetting();
    if (!_stateMachine.IsState(State::Idle))
        return;
    // The state stays Idle here; the refusal is told and no question is opened.
    if (_skipDisableConstant)
    {
        SimpleInformation::Tell(_skipRefusal);
    }
    else if (setting && !setting->SkipToBranch && !setting->SkipToEnd)
        _stateMachine.Next(State::Skip);
}

// The routine ends as soon as the dialog is open. The state remains Skip until OnSkipAnswer sets
// it back.
Routine DramaOption::UpdateSkip()
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(MstMessageTypeEnum::TitleSkipConfirm);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->CustomContent = _dramaSkipCheckDialogContent;
    dialog->OnSetupCustomContent = {this, [this](SceneObject* content)
        {
            _skipCheck = content->Get<DramaSkipCheckDialogContent>();
            // The choice stored at the last accepted skip is marked at first.
            if (_skipCheck)
                _skipCheck->Initialize(DramaSystem::Instance()->GetSceneSkipTitle(), AppPrefs::GetDramaSkipAll());
        }};
    dialog->OnClick = {this, &DramaOption::OnSkipAnswer};
    DialogManager::OpenModeless(dialog);
    co_return;
}

void DramaOption::OnSkipAnswer(Dialog::ButtonType button)
{
    // The dialog is modeless, so the story may have ended before the answer comes.
    if (!DramaSystem::Instance())
        return;
    // If the content has no DramaSkipCheckDialogContent, Yes means skipping everything.
    if (button == Dialog::ButtonType::Yes)
        RequestSkip(!_skipCheck || _skipCheck->IsAllSkip());
    // ForceHide may have moved the state on while the dialog was open; Idle would then undo the
    // closing.
    if (_stateMachine.IsState(State::Skip))
        _stateMachine.Next(State::Idle);
}

void DramaOption::RequestSkip(bool isAll)
{
    // Stays off after a skip until the menu opens again or one of the setters for the skip bar
    // switches it on.
    UIUtil::SetButtonInteractable(_skipButton, false);
    // A skip to the end passes this check; one to the next branch stops here, and the choice isn't
    // stored.
    if (!isAll && _skipDisable) // meanwhile the story has come to what nobody skips
        return Tint(_skipButtonColor, true);
    AppPrefs::SetDramaSkipAll(isAll);
    // The conditional yields the field itself, so exactly one of the two flags is set.
    if (const auto setting = GetSetting())
        (isAll ? setting->SkipToEnd : setting->SkipToBranch) = true;
}

void DramaOption::SetSkipDisableConstant(bool isDisabled)
{
    // Setting both lets the tint and RequestSkip look at _skipDisable alone.
    _skipDisableConstant = _skipDisable = isDisabled;
    UIUtil::SetButtonInteractable(_skipButton, true); // a tap says that it can't be
    Tint(_skipButtonColor, isDisabled);
}

void DramaOption::SetSkipDisable(bool isDisabled)
{
    if (_skipDisableConstant)
        return;
    // Outside Idle just the flag is kept; UpdateShow reads it for tint and button when the menu
    // opens.
    _skipDisable = isDisabled;
    if (!_stateMachine.IsState(State::Idle))
        return;
    UIUtil::SetButtonInteractable(_skipButton, !isDisabled);
    Tint(_skipButtonColor, isDisabled);
}

// ---- a picture of the screen

void DramaOption::SetSnsDisableConstant(bool isDisabled)
{
    _snsDisableConstant = isDisabled;
    if (_snsButton)
        _snsButton->SetEnable(!isDisabled);
}

void DramaOption::SetSnsDisable(bool isDisabled)
{
    if (_snsDisableConstant)
        return;
    _snsDisable = isDisabled;
    if (_snsButton)
        _snsButton->SetEnable(!isDisabled);
    Tint(_snsButtonColor, isDisabled);
}

bool DramaOption::IsSnsReady() const
{
    // Also refuses while the menu is moving, asking about a skip or already taking a picture.
    return _stateMachine.IsState(State::Idle) && !_snsDisable && !_snsDisableConstant;
}

void DramaOption::OnSnsClick()
{
    if (GetSetting() && GetSetting()->IsAuto)
        ToggleAuto();
    // Leaving Idle keeps the other buttons' handlers and the back key from acting during the
    // capture.
    _stateMachine.Next(State::Sns);
}

void DramaOption::OnSnsFinish()
{
    Run(SnsManager::ShareFor(_snsButton, TellStory()));
    // The menu is usable again without waiting for the sharing routine to end.
    _stateMachine.Next(State::Idle);
}

} // namespace App
