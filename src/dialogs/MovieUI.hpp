#pragma once
#include "audio/movie/MoviePlayer.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A movie as wide as the screen. Where it may be skipped, a touch brings up a button that asks first.
class MovieUI final : public QelComponent
{
public:
    struct Setting
    {
        int64_t MovieId = 0;
        std::string ForceMoviePath; // in place of the id
        Callback<void()> OnDrawBegin;
        Callback<void()> OnStopBegin; // ended or skipped; not for one that can't be played
        int MaxWidth = 1440;
        float Aspect = 0.5f; // height to width
        bool EnableAutoStop = true; // else the last picture stays until Stop
        bool EnableSkipButton = false;
    };

    void Play(Setting setting);
    void Stop();
    bool IsFinish() const { return _stateMachine.Current() != State::Play; }
    double PlayingSec() const { return _playingSec; }

private:
    enum class State
    {
        Init,
        Play,
        Finish
    };
    enum class SkipState
    {
        Init, // it can't be skipped
        Idle,
        SkipIn,
        SkipWait,
        SkipOut,
        SkipRun
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDestroyed() override { _moviePlayer.Clean(); }

    Routine UpdatePlay();
    void ApplyAspect();
    void Finish();

    Routine UpdateSkipIdle();
    Routine UpdateSkipIn();
    Routine UpdateSkipWait();
    Routine UpdateSkipOut();
    Routine UpdateSkipRun();
    Routine AskToSkip();
    void HideSkipButton();
    void SetSkipOpacity(float opacity);
    void SetMovieOpacity(float opacity);
    Routine Fade(float from, float to, Callback<void(float)> set);

    Handle<SceneObject> _aspectedRect, _movieObj;
    Handle<AppButton> _skipButton;
    Handle<CanvasGroup> _skipButtonCanvasGroup;

    MoviePlayer _moviePlayer;
    Setting _setting;
    StateMachine<State> _stateMachine{State::Init};
    StateMachine<SkipState> _skipStateMachine{SkipState::Init};
    Handle<Tween> _fade;
    bool _requestSkipDialog = false;
    double _playingSec = 0;
};

} // namespace App
