/*
 * Plays a mark's clips through four states: In opens it, Loop keeps it going, Out closes it and
 * Idle hides it. SetActive only asks for In or Out; the routines move on by themselves once their
 * clip has ended.
 */
#include "battle/hud/ClipMark.hpp"

#include "art/models/ActorModelUtil.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void ClipMark::WhenCreated()
{
    _stateMachine.Register(State::Idle, {this, &ClipMark::UpdateIdle});
    _stateMachine.Register(State::In, {this, &ClipMark::UpdateIn});
    _stateMachine.Register(State::Loop, {this, &ClipMark::Stay});
    _stateMachine.Register(State::Out, {this, &ClipMark::UpdateOut});
}

void ClipMark::SetActive(bool isActive)
{
    // A wish that agrees with IsActive() changes nothing, so repeating it does not start the clip
    // anew.
    if (IsActive() != isActive)
        _stateMachine.Next(isActive ? State::In : State::Out);
}

Routine ClipMark::UpdateIdle()
{
    UIUtil::SetDisplay(_clipPlayer, false);
    co_return;
}

Routine ClipMark::UpdateIn()
{
    UIUtil::SetDisplay(_clipPlayer, true);
    ActorModelUtil::SetRendererEnable(GetSceneObject(), true); // its figure may have been unseen
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Default");
    _stateMachine.Next(State::Loop);
}

Routine ClipMark::Stay()
{
    UIUtil::Restart(_clipPlayer, "Loop");
    co_return;
}

Routine ClipMark::UpdateOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, OutClip());
    _stateMachine.Next(State::Idle);
}

} // namespace App
