#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// The arrows that lead from one person to the next. They go by themselves after a while.
class HomeArrow final : public QelComponent
{
public:
    Callback<void()> OnTapLeft, OnTapRight;

    void Disp();
    void SetLoop(); // the same, and they stay
    void ForceHide(); // at once

private:
    enum class State
    {
        In,
        Loop,
        Out,
        Hide
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    Routine UpdateIn();
    Routine UpdateLoop();
    Routine UpdateOut();
    void OnTap(const Callback<void()>& told);

    Handle<ClipPlayer> _animation; // "In", "Loop", "Out"
    Handle<SceneObject> _arrows;
    Handle<AppButton> _leftArrowButton, _rightArrowButton;
    float _dispDuration = 2; // seconds

    StateMachine<State> _stateMachine{State::Hide};
    float _dispTime = 0; // left
    bool _loopDisp = false;
};

} // namespace App
