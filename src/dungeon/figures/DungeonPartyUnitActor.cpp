/*
 * Runs a figure that follows the leader: loads its model, sets its speed and plays its motions.
 * Setup() goes back to Init, stores who it is and starts Load; UpdateLoad() dresses it and passes
 * on to Execute, which keeps the ground height of its loose parts up to date.
 */
#include "dungeon/figures/DungeonPartyUnitActor.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonPartyUnitActor)

void DungeonPartyUnitActor::OnAwake()
{
    DungeonCharaActor::OnAwake();
    SetWalkable(false);
}

void DungeonPartyUnitActor::WhenEnabled()
{
    if (_stateMachine.IsState(State::Execute))
        ResetAnim();
}

void DungeonPartyUnitActor::Setup(const SetupData& data)
{
    _stateMachine.Next(State::Init);
    // Must be false before OnSetup() below, since a controller that begins anew there waits for it
    // to become true.
    SetupFinished = false;
    _setupData = data;
    GetSceneObject()->Name = "DungeonPartyUnitActor_" + std::to_string(data.StyleId);
    GetTransform()->SetPosition(data.StartPosition);
    GetTransform()->SetRotation(data.StartRotation);
    _paramRecord = GetDungeonPlayerParam(Master(), data.StyleId);
    OnSetup();
    // Without a row the figure stays in Init and SetupFinished stays false.
    if (_paramRecord)
        _stateMachine.Next(State::Load);
}

void DungeonPartyUnitActor::PrepareEvents(AnimationCallback& events) const
{
    events.SetCallbackOnly(AnimEvent::EventType::PlayAudio, true); // only the leader's steps are heard
}

Routine DungeonPartyUnitActor::UpdateLoad()
{
    SetDisplayModel(true);
    co_yield LoadStyleModel(_setupData.StyleId, _setupData.WeaponId);
    _stateMachine.Next(State::Execute);
}

Routine DungeonPartyUnitActor::UpdateExecute()
{
    while (true)
    {
        FollowGround();
        co_yield Frame();
    }
}

std::optional<Vector3> DungeonPartyUnitActor::SetNavMove(Vector3 target, NavMove how)
{
    // MoveSpeed 4 and DashMultiply 1.5 give 6 in a dash; without a row the speed is 0. The run
    // motion is sped up to 1.3 at most.
    if (_agent)
        _agent->Speed = _paramRecord ? _paramRecord->MoveSpeed * (how.IsDash ? _paramRecord->DashMultiply : 1) : 0;
    SetMotionSpeed(MstMotionMainTypeEnum::Run, GetDashAnimSpeed(_paramRecord, how.IsDash));
    return DungeonCharaActor::SetNavMove(target, how);
}

void DungeonPartyUnitActor::ResetAnim()
{
    if (!_animCallback)
        return;
    _animCallback->ClearEffect();
    RestartMotion(MstMotionMainTypeEnum::Idle);
}

} // namespace App
