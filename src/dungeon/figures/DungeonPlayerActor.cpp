#include "dungeon/figures/DungeonPlayerActor.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "base/Log.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "hub/quest/PlayingQuest.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonPlayerActor)

void DungeonPlayerActor::OnAwake()
{
    DungeonCharaActor::OnAwake();
    _stateMachine.Register(State::Load, {this, &DungeonPlayerActor::UpdateLoad});
    _stateMachine.Register(State::Execute, {this, &DungeonPlayerActor::UpdateExecute});
    OnUpdate.Add({this, [this] { _stateMachine.Update(); }});
}

void DungeonPlayerActor::Setup(const SetupData& data)
{
    _stateMachine.Next(State::Init);
    _setupData = data;
    GetSceneObject()->Name = "DungeonPlayerActor_" + std::to_string(data.StyleId);
    GetTransform()->SetPosition(data.StartPosition);
    GetTransform()->SetRotation(data.StartRotation);
    _paramRecord = GetDungeonPlayerParam(MasterdataAccessor::Instance(), data.StyleId);
    OnSetup();
    SetupFinished = false;
    _stateMachine.Next(State::Load);
}

Routine DungeonPlayerActor::UpdateLoad()
{
    const auto pool = ObjectPoolManager::Instance();
    const auto motions = ActorModelUtil::GetPlayerMainMotionPaths(_setupData.StyleId);
    pool->LoadDungeonPlayer(_setupData.StyleId);
    pool->LoadWeapon(_setupData.WeaponId);
    for (const auto& motion : motions)
        pool->LoadCharaMotion(motion.Path);
    co_yield pool->WaitForLoading();

    if (SceneObject* model = CreateModel(pool->GetDungeonPlayerPrefab(_setupData.StyleId)))
    {
        ActorModelUtil::AttachWeapon(_setupData.WeaponId, model, pool->GetWeaponPrefab(_setupData.WeaponId));
        TakeModel(model, motions, nullptr);
    }
    else
        Log::Warning("dungeon", "no figure wears coat ", _setupData.StyleId);
    Place(_setupData.StartPosition, _setupData.StartRotation);
    DestroyReplaceModel();
    SetIdleAnim();
    InitMaterial();
    SetupFinished = true;
    _stateMachine.Next(State::Execute);
}

Routine DungeonPlayerActor::UpdateExecute()
{
    while (true)
    {
        if (_springMng)
            _springMng->GroundHeight = GetTransform()->Position().Y;
        if (const auto quest = Hub<PlayingQuest>(); quest && quest->IsValidDungeonExploring())
        {
            const Vector3 place = GetTransform()->Position();
            quest->DungeonExploring->PlayerPos = {place.X, place.Y, place.Z};
        }
        co_yield Frame();
    }
}

void DungeonPlayerActor::SetAnim(AnimType type)
{
    PlayMotion(type == AnimType::Run ? MstMotionMainTypeEnum::Run : MstMotionMainTypeEnum::Idle);
}

void DungeonPlayerActor::ResetAnim() { SetIdleAnim(); }

DungeonPlayerActor::Speed DungeonPlayerActor::GetSpeed() const
{
    return _paramRecord ? Speed{_paramRecord->MoveSpeed, _paramRecord->DashMultiply} : Speed();
}

std::optional<Vector3> DungeonPlayerActor::SetNavMove(Vector3 target, NavMove how)
{
    const Speed speed = GetSpeed();
    if (_agent)
        _agent->Speed = speed.Walk * (how.IsDash ? speed.DashRate : 1);
    return DungeonCharaActor::SetNavMove(target, how);
}

bool DungeonPlayerActor::UpdateController(ActorController& controller)
{
    _latestDashInput = controller.IsDash();
    const Speed speed = GetSpeed();
    return _agent && controller.Update(_agent, speed.Walk, speed.DashRate, Time->DeltaTime);
}

} // namespace App
