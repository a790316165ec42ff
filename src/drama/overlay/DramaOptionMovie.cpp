/*
 * Runs the menu that stands over a film as a small state machine, driven from OnUpdate. Open takes
 * it from Ready to Show, which suspends the film and brings the buttons in, and then it rests in
 * Idle. From there the close button leads straight to Hide, the stop button leads to a question in
 * Wait, and taking a picture leads to Sns and back to Idle. Hide undoes what Show did: it gives
 * back the back key, resumes the film, takes the buttons out and shows the meatball menu again.
 */
#include "drama/overlay/DramaOptionMovie.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "drama/overlay/DramaMovie.hpp"
#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/ShareStory.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"

namespace App
{

HOVRA_COMPONENT(DramaOptionMovie)

constexpr float FadeSeconds = 0.01f;

void DramaOptionMovie::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_stopButton, _closeButton, _snsButton, _snsButtonColor, _animations));
    fields.BindOptional(NAMED(_bgImage));
}

void DramaOptionMovie::OnAwake()
{
    DramaPart::OnAwake();
    _stateMachine.Register(State::Init, {this, &DramaOptionMovie::UpdateInit});
    _stateMachine.Register(State::Show, {this, &DramaOptionMovie::UpdateShow});
    _stateMachine.Register(State::Wait, {this, &DramaOptionMovie::UpdateWait});
    _stateMachine.Register(State::Stop, {this, &DramaOptionMovie::UpdateStop});
    _stateMachine.Register(State::Hide, {this, &DramaOptionMovie::UpdateHide});
}

void DramaOptionMovie::Open(Handle<DramaMeatballMenu> meatball, bool isRecollection)
{
    // The machine starts in Init and reaches Ready through UpdateInit, so a call before that, or
    // while the menu is still open or closing, is dropped and the earlier meatball menu is kept.
    if (!_stateMachine.IsState(State::Ready))
        return;
    _meatball = meatball;
    _isRecollection = isRecollection;
    _stateMachine.Next(State::Show);
}

Routine DramaOptionMovie::ForceHide(bool)
{
    _stateMachine.Next(State::Hide);
    return {};
}

Routine DramaOptionMovie::UpdateInit()
{
    // The opacity set in the scene has to be read before the first tween writes to the image,
    // because Animate uses it as the full value in both directions.
    if (_bgImage)
        _bgOpacity = _bgImage->Tint.A;
    UIUtil::AddListener(_stopButton, {this, &DramaOptionMovie::OnClickStopButton});
    UIUtil::AddListener(_closeButton, {this, &DramaOptionMovie::OnCloseButton});
    // The menu is taken off the screen before the capture and put back after it. Meanwhile the
    // state is Sns, so the stop and close handlers, which ask for Idle, do nothing until
    // OnSnsFinish.
    if (_snsButton)
        _snsButton->Setup({.CaptureRenderRoot = GetSceneObject(),
            .OnClickCallback = {this, &DramaOptionMovie::OnSnsClick},
            .PreExec = {this, [this] { SetShown(false); }},
            .PostExec = {this, [this] { SetShown(true); }},
            .OnFinishCallback = {this, &DramaOptionMovie::OnSnsFinish}});
    SetShown(false);
    SetButtonsInteractable(false);
    _stateMachine.Next(State::Ready);
    co_return;
}

Routine DramaOptionMovie::UpdateShow()
{
    if (const auto movie = DramaSystem::Instance()->DramaMovie())
        movie->Suspend();
    SetShown(true);
    co_yield Animate("In", _bgOpacity);
    for (const auto& player : _animations)
        UIUtil::PlaySafe(player, "Loop");
    // The buttons wake up after the opening clip has ended, just before Idle, the state in which
    // their handlers answer. The back key shares the close button's handler.
    SetButtonsInteractable(true);
    _backKey.Push(this, {this, &DramaOptionMovie::OnCloseButton});
    _stateMachine.Next(State::Idle);
}

void DramaOptionMovie::OnClickStopButton()
{
    if (_stateMachine.IsState(State::Idle))
        _stateMachine.Next(State::Wait);
}

void DramaOptionMovie::OnCloseButton()
{
    if (_stateMachine.IsState(State::Idle))
        _stateMachine.Next(State::Hide);
}

Routine DramaOptionMovie::UpdateWait()
{
    const auto setting =
        MakeQuestion(MstMessageTypeEnum::TitleSkipConfirm, Message::Get(MstMessageTypeEnum::MsgDramaMovieSkipConfirm),
            MstMessageTypeEnum::Skip, MstMessageTypeEnum::Cancel);
    setting->OnClick = {this, &DramaOptionMovie::OnAnswer};
    DialogManager::OpenModeless(setting);
    // The routine ends with the dialog still open. The state stays Wait until OnAnswer moves it
    // on, and any answer but Yes closes the menu and lets the film go on.
    co_return;
}

void DramaOptionMovie::OnAnswer(Dialog::ButtonType button)
{
    if (_stateMachine.IsState(State::Wait)) // else the film has ended by itself
        _stateMachine.Next(button == Dialog::ButtonType::Yes ? State::Stop : State::Hide);
}

void DramaOptionMovie::SetSnsDisable(bool isDisabled)
{
    constexpr Colour grey{0.5f, 0.5f, 0.5f, 1};
    // The tint changes at once, but the flag is read in SetButtonsInteractable, so the button
    // itself follows the next time that is called, for instance on opening.
    _snsDisable = isDisabled;
    if (_snsButtonColor)
        _snsButtonColor->color = isDisabled ? grey : Colour();
}

void DramaOptionMovie::OnSnsFinish()
{
    Run(SnsManager::ShareFor(_snsButton, TellStory()));
    _stateMachine.Next(State::Idle);
}

Routine DramaOptionMovie::UpdateStop()
{
    if (const auto movie = DramaSystem::Instance()->DramaMovie())
        co_yield movie->ForceHide(false);
    // Stopping leaves through Hide as well, so that the back key, the buttons and the meatball
    // menu are put in order in one place.
    _stateMachine.Next(State::Hide);
}

Routine DramaOptionMovie::UpdateHide()
{
    _backKey.Pop(this);
    if (const auto movie = DramaSystem::Instance()->DramaMovie())
        movie->Resume();
    SetButtonsInteractable(false);
    co_yield Animate("Out", 0);
    SetShown(false);
    if (_meatball)
        _meatball->Show();
    _stateMachine.Next(State::Ready);
}

Routine DramaOptionMovie::Animate(std::string clip, float opacity)
{
    std::vector<Routine> all;
    for (const auto& player : _animations)
        all.push_back(UIUtil::WaitForPlayAnimation(player, clip));
    // With a scene opacity of 0.6, "In" passes 0.6 and runs from 0 to 0.6, while "Out" passes 0
    // and runs from 0.6 to 0. The tween isn't waited for; the clips set the length.
    if (_bgImage)
        Tween::Go(_bgOpacity - opacity, opacity, FadeSeconds, {this, &DramaOptionMovie::SetOpacity});
    co_yield Zip(std::move(all));
}

void DramaOptionMovie::SetShown(bool isShown)
{
    UIUtil::SetDisplay(_bgImage, isShown);
    UIUtil::SetDisplay(_stopButton, isShown);
    UIUtil::SetDisplay(_closeButton, isShown);
    UIUtil::SetDisplay(_snsButton, isShown && !_isRecollection);
}

void DramaOptionMovie::SetButtonsInteractable(bool isInteractable)
{
    UIUtil::SetButtonInteractable(_stopButton, isInteractable);
    UIUtil::SetButtonInteractable(_closeButton, isInteractable);
    if (_snsButton)
        _snsButton->SetEnable(isInteractable && !_snsDisable);
}

} // namespace App
