/*
 * Plays a movie and offers a button to skip it, with two state machines that run side by side. One
 * plays and finishes; the other waits for a touch, fades the button in, waits, asks, and fades it
 * out again or ends the movie. They meet in the movie player: skipping only stops it, and the
 * playing routine notices and finishes. Play and Stop can come at any moment, so HideSkipButton
 * puts the skip side back to its start each time.
 */
#include "dialogs/MovieUI.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Pointer.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(MovieUI)

namespace
{

constexpr double SkipButtonSeconds = 5; // it hides again without a tap

} // namespace

void MovieUI::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_aspectedRect, _movieObj, _skipButton, _skipButtonCanvasGroup));
}

void MovieUI::WhenCreated()
{
    _stateMachine.Register(State::Play, {this, &MovieUI::UpdatePlay});
    _skipStateMachine.Register(SkipState::Idle, {this, &MovieUI::UpdateSkipIdle});
    _skipStateMachine.Register(SkipState::SkipIn, {this, &MovieUI::UpdateSkipIn});
    _skipStateMachine.Register(SkipState::SkipWait, {this, &MovieUI::UpdateSkipWait});
    _skipStateMachine.Register(SkipState::SkipOut, {this, &MovieUI::UpdateSkipOut});
    _skipStateMachine.Register(SkipState::SkipRun, {this, &MovieUI::UpdateSkipRun});
    UIUtil::SetDisplay(_movieObj, false);
    HideSkipButton();
}

void MovieUI::EachFrame()
{
    _stateMachine.Update();
    _skipStateMachine.Update();
}

void MovieUI::Play(Setting setting)
{
    _setting = std::move(setting);
    _playingSec = 0;
    HideSkipButton();
    // A movie that replaces a running one needs the routine to begin again, so that it reads the
    // new setting.
    if (_stateMachine.Current() == State::Play)
        _stateMachine.Restart();
    else
        _stateMachine.Next(State::Play);
}

void MovieUI::Stop()
{
    _playingSec = 0;
    _moviePlayer.Stop();
    _moviePlayer.Clean();
    Finish();
}

Routine MovieUI::UpdatePlay()
{
    _moviePlayer.Stop();
    // Undoes the fade of a movie that was skipped before this one.
    SetMovieOpacity(1);
    ApplyAspect();
    // A forced path wins over the movie's id.
    const auto controller = co_await _moviePlayer.PlayStart(_movieObj,
        _setting.ForceMoviePath.empty() ? MoviePlayer::GetAppLoadPath(_setting.MovieId) : _setting.ForceMoviePath);
    // If the movie couldn't be started, neither callback is called and the state goes straight to
    // Finish.
    if (controller)
    {
        _setting.OnDrawBegin();
        if (_setting.EnableSkipButton)
            _skipStateMachine.Next(SkipState::Idle);
        // Ends both when the movie has run out and when UpdateSkipRun has stopped it.
        for (; !MoviePlayer::IsStop(controller); co_yield Frame{})
            _playingSec = MoviePlayer::GetPlayingSec(controller);
        _setting.OnStopBegin();
        if (_setting.EnableAutoStop)
            _moviePlayer.Stop();
    }
    Finish();
}

void MovieUI::Finish()
{
    HideSkipButton();
    _stateMachine.Next(State::Finish);
}

void MovieUI::ApplyAspect()
{
    const Handle<Canvas> canvas = _movieObj ? _movieObj->GetInParents<Canvas>() : nullptr;
    if (!canvas || !_aspectedRect)
        return;
    // Aspect is height over width. A canvas 1200 wide with a MaxWidth of 1000 and an Aspect of 0.5
    // gives 1000 by 500.
    const float width = std::min(canvas->GetRect()->GetRect().Width, float(_setting.MaxWidth));
    if (width <= 0 || _setting.Aspect <= 0)
        return;
    _aspectedRect->GetRect()->SetWidth(width);
    _aspectedRect->GetRect()->SetHeight(width * _setting.Aspect);
}

Routine MovieUI::UpdateSkipIdle()
{
    UIUtil::SetDisplay(_skipButton, false);
    // A finger that is already down counts as well as a new touch.
    while (!Pointer::IsDown && !Pointer::WentDown)
        co_yield Frame{};
    _skipStateMachine.Next(SkipState::SkipIn);
}

Routine MovieUI::UpdateSkipIn()
{
    UIUtil::SetDisplay(_skipButton, true);
    _requestSkipDialog = false;
    co_yield Fade(0, 1, {this, &MovieUI::SetSkipOpacity});
    // Added only after the fade, so a tap on a button that is still appearing doesn't ask
    // anything.
    UIUtil::AddListener(_skipButton, {this, [this] { _requestSkipDialog = true; }});
    _skipStateMachine.Next(SkipState::SkipWait);
}

Routine MovieUI::UpdateSkipWait()
{
    // Shown at second 20, the button goes at 25 unless it is tapped.
    const double end = Clock::RealTime() + SkipButtonSeconds;
    while (!_requestSkipDialog && Clock::RealTime() < end)
        co_yield Frame{};
    if (_requestSkipDialog)
        co_yield AskToSkip();
    else
        _skipStateMachine.Next(SkipState::SkipOut);
}

Routine MovieUI::AskToSkip()
{
    _moviePlayer.Pause(true);
    const auto setting =
        MakeQuestion(MstMessageTypeEnum::TitleSkipConfirm, Message::Get(MstMessageTypeEnum::MsgDramaMovieSkipConfirm),
            MstMessageTypeEnum::Skip, MstMessageTypeEnum::Cancel);
    // Anything but Yes lets the movie go on, also when the question was closed without a button.
    if (co_await DialogManager::Ask(setting) == Dialog::ButtonType::Yes)
        _skipStateMachine.Next(SkipState::SkipRun);
    else
    {
        _moviePlayer.Pause(false);
        _skipStateMachine.Next(SkipState::SkipOut);
    }
}

Routine MovieUI::UpdateSkipOut()
{
    // Removed before the fade, so the vanishing button can't be tapped. UpdateSkipIn adds a
    // listener each time, and they would pile up otherwise.
    UIUtil::RemoveAllListeners(_skipButton);
    co_yield Fade(1, 0, {this, &MovieUI::SetSkipOpacity});
    _skipStateMachine.Next(SkipState::Idle);
}

// The routine of the movie sees that it has stopped, and finishes.
Routine MovieUI::UpdateSkipRun()
{
    // Fades the skip button along with the picture, as SetMovieOpacity sets both.
    co_yield Fade(1, 0, {this, &MovieUI::SetMovieOpacity});
    _moviePlayer.Stop();
}

void MovieUI::HideSkipButton()
{
    _moviePlayer.Pause(false); // the question that it waited for has lost its sense
    if (_fade)
        _fade->Kill(); // else it would hide the next movie
    UIUtil::RemoveAllListeners(_skipButton);
    UIUtil::SetDisplay(_skipButton, false);
    SetSkipOpacity(1);
    _skipStateMachine.Next(SkipState::Init);
}

void MovieUI::SetSkipOpacity(float opacity)
{
    if (_skipButtonCanvasGroup)
        _skipButtonCanvasGroup->Opacity = opacity;
}

void MovieUI::SetMovieOpacity(float opacity)
{
    SetSkipOpacity(opacity);
    if (const auto image = _movieObj ? _movieObj->Get<Image>() : nullptr)
        image->Tint = {1, 1, 1, opacity};
}

// Sets the first value at once, so no frame shows the old one, then waits half a second of
// unscaled time. The wait ends when the tween is gone, whether it ran out or HideSkipButton killed
// it.
Routine MovieUI::Fade(float from, float to, Callback<void(float)> set)
{
    set(from);
    _fade = Tween::Go(from, to, 0.5f, set, {.IgnoresTimeScale = true});
    while (_fade)
        co_yield Frame{};
}

} // namespace App
