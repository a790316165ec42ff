/*
 * Walks a figure to a place behind its leader and plays the idle or run motion to match. Init
 * waits until the model is there, Idle sends the figure off once the leader has gone far enough,
 * and Move runs until the path ends, a pause comes or the figure is gone. UpdateFollow() gives the
 * order in all three states, and _followData remembers where the leader stood at the last one.
 */
#include "dungeon/figures/DungeonActorFollowCtrl.hpp"

#include "dungeon/figures/DungeonPlayerActor.hpp"

#include <array>

namespace App
{

namespace
{

constexpr std::array<Vector3, 7> followOffsets{{{0.7f, 0, -0.5f}, {-0.7f, 0, -0.5f}, {0, 0, -0.8f}, {-0.5f, 0, -1.4f},
    {0.7f, 0, -1.5f}, {-0.2f, 0, -2.1f}, {0.5f, 0, -2.0f}}}; // behind the leader
constexpr float distanceThreshold = 0.5f; // metres that the leader has gone; as much again for each place behind

} // namespace

void DungeonActorFollowCtrl::SetFollowTarget(int32_t offsetIndex, DungeonCharaActor* leader)
{
    if (leader)
        _followData.OffsetIndex = offsetIndex;
    _follow = leader;
}

void DungeonActorFollowCtrl::Init(Handle<DungeonCharaActor> actor)
{
    _actor = actor;
    // A new setup of the figure brings the controller back to Init, where it waits for
    // SetupFinished again.
    if (_actor)
        _actor->OnSetup = {this, [this] { _stateMachine.Next(State::Init); }};
    _stateMachine.Register(State::Init, {this, &DungeonActorFollowCtrl::UpdateInit});
    _stateMachine.Register(State::Idle, {this, &DungeonActorFollowCtrl::UpdateIdle});
    _stateMachine.Register(State::Move, {this, &DungeonActorFollowCtrl::UpdateMove});
    _stateMachine.Next(State::Idle);
}

void DungeonActorFollowCtrl::Clear() { _actor = _follow = nullptr; }

void DungeonActorFollowCtrl::UpdateFollow()
{
    if (!_actor || !_follow)
        return;
    // Places repeat after seven: index 8 shares place 1 and its threshold.
    const size_t slot = size_t(_followData.OffsetIndex) % followOffsets.size();
    const Transform* leader = _follow->GetTransform();
    // Place 0 follows after 0.5 m, place 3 after 3 * 0.5 + 0.5 = 2 m.
    const float way = (leader->Position() - _followData.BasePos).Length();
    if (!_followData.ForceUpdate && way < float(slot) * 0.5f + distanceThreshold)
        return;
    _followData.ForceUpdate = false;
    // Noted even if the order below fails, so the next try waits for the leader to move on or for
    // a Pause().
    _followData.BasePos = leader->Position();
    const auto* player = dynamic_cast<DungeonPlayerActor*>(static_cast<DungeonCharaActor*>(_follow));
    // The first order warps the figure to its place; later ones make it walk.
    _actor->SetNavMove(leader->Position() + leader->Rotation() * followOffsets[slot],
        {.IsQuick = !std::exchange(_followData.Initialized, true), .IsDash = player && player->IsDash()});
}

Routine DungeonActorFollowCtrl::UpdateInit()
{
    while (!_actor || !_actor->SetupFinished)
        co_yield Frame();
    UpdateFollow();
    _stateMachine.Next(State::Idle);
}

Routine DungeonActorFollowCtrl::UpdateIdle()
{
    if (_actor)
        _actor->SetIdleAnim();
    while (true)
    {
        if (_pause)
            co_yield Frame(); // and then a step all the same: it is sent to its place
        UpdateFollow();
        if (_actor && _actor->IsNavMove())
            break;
        if (_actor)
            _actor->SetIdleAnim();
        co_yield Frame();
    }
    _stateMachine.Next(State::Move);
}

Routine DungeonActorFollowCtrl::UpdateMove()
{
    while (_actor)
    {
        if (_pause)
        {
            _actor->ResetNavMove();
            break;
        }
        UpdateFollow();
        if (!_actor->IsNavMove())
            break;
        _actor->SetRunAnim();
        co_yield Frame();
    }
    _stateMachine.Next(State::Idle);
}

void DungeonActorFollowCtrl::Pause(bool isPaused)
{
    _pause = isPaused;
    // The next UpdateFollow() skips the distance check, so the figure takes its place again even
    // if the leader stood still.
    _followData.ForceUpdate = true;
    if (isPaused)
        Stop();
    else if (_actor)
        _actor->ResetAnim();
}

void DungeonActorFollowCtrl::Stop()
{
    if (!_actor)
        return;
    _actor->ResetNavMove();
    _actor->SetIdleAnim();
}

std::optional<Vector3> DungeonActorFollowCtrl::Move(Vector3 target, DungeonCharaActor::NavMove how)
{
    // Refused in Init: leaving that state early would skip the wait for SetupFinished.
    if (!_actor || _stateMachine.IsState(State::Init))
        return std::nullopt;
    const auto place = _actor->SetNavMove(target, how);
    if (place)
        _stateMachine.Next(State::Move);
    return place;
}

} // namespace App
