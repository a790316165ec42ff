/*
 * Shows the two arrows and takes them away again after _dispDuration seconds. Disp leads through
 * In to Loop, EachFrame counts the time down there, and Out ends in Hide. Taps are passed on only
 * in Loop, and each one starts the time afresh.
 */
#include "home/HomeArrow.hpp"

#include "engine/Clock.hpp"

namespace App
{

HOVRA_COMPONENT(HomeArrow)

void HomeArrow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _arrows, _leftArrowButton, _rightArrowButton));
    fields.BindOptional(NAMED(_dispDuration));
}

void HomeArrow::WhenCreated()
{
    _stateMachine.Register(State::In, {this, &HomeArrow::UpdateIn});
    _stateMachine.Register(State::Loop, {this, &HomeArrow::UpdateLoop});
    _stateMachine.Register(State::Out, {this, &HomeArrow::UpdateOut});
    _stateMachine.RegisterActions(State::Hide, {this, [this] { UIUtil::SetDisplay(_arrows, false); }}, {});
    UIUtil::AddListener(_leftArrowButton, {this, [this] { OnTap(OnTapLeft); }});
    UIUtil::AddListener(_rightArrowButton, {this, [this] { OnTap(OnTapRight); }});
}

void HomeArrow::EachFrame()
{
    // The order of the tests matters: the time runs only in Loop, and not at all once SetLoop has
    // been called.
    if (_stateMachine.IsState(State::Loop) && !_loopDisp && (_dispTime -= Clock::DeltaTime()) <= 0)
        _stateMachine.Next(State::Out);
    _stateMachine.Update();
}

void HomeArrow::Disp()
{
    // An entrance under way is left to finish. In Loop only the time starts again, while from Out
    // or Hide the arrows come in anew.
    if (_stateMachine.IsState(State::In))
        return;
    _dispTime = _dispDuration;
    if (!_stateMachine.IsState(State::Loop))
        _stateMachine.Next(State::In);
}

void HomeArrow::SetLoop()
{
    _loopDisp = true;
    Disp();
}

void HomeArrow::ForceHide() { _stateMachine.Next(State::Hide); }

Routine HomeArrow::UpdateIn()
{
    UIUtil::SetDisplay(_arrows, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    _stateMachine.Next(State::Loop);
}

Routine HomeArrow::UpdateLoop()
{
    // The routine ends at once but the state stays Loop until EachFrame or ForceHide changes it.
    UIUtil::PlaySafe(_animation, "Loop");
    co_return;
}

Routine HomeArrow::UpdateOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    _stateMachine.Next(State::Hide);
}

void HomeArrow::OnTap(const Callback<void()>& told)
{
    if (!_stateMachine.IsState(State::Loop))
        return;
    _dispTime = _dispDuration;
    told();
}

} // namespace App
