#include "battle/figures/CharacterActor.hpp"

#include "battle/attack/BuildAttackData.hpp"
#include "battle/attack/InvokeAbility.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/status/PlayerEntityStatus.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/Message.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/model.hpp"

namespace App
{

namespace
{

using Ailment = MstStatusAilmentEnum;

int32_t ParamOf(Ailment ailment)
{
    const auto row = GetRecord(MasterdataAccessor::Instance().Get<MstStatusAilmentParamRecord>(), ailment);
    return int32_t(FieldOf(row, &MstStatusAilmentParamRecord::Param));
}

} // namespace

CharacterActor::CharacterActor(ActorGroup group)
    : EntityActor(group),
      EnemyActorGroup(group == ActorGroup::Enemy ? ActorGroup::Player : ActorGroup::Enemy)
{
}

void CharacterActor::OnStart()
{
    EntityActor::OnStart();
    _stateMachine.Register(State::Init, {this, &CharacterActor::UpdateInit});
    _stateMachine.Register(
        State::Idle, {this, &CharacterActor::UpdateIdle}, {this, [this] { _requestTurnEnd = false; }});
    _stateMachine.Register(
        State::TurnWait, {this, &CharacterActor::UpdateTurnWait}, {}, {this, &CharacterActor::RemoveSkillCollision});
    _stateMachine.Register(State::In, {this, &CharacterActor::UpdateIn});
    _stateMachine.Register(State::AutoMove, {this, &CharacterActor::UpdateAutoMove});
    _stateMachine.Register(State::Skill, {this, &CharacterActor::UpdateSkill}, {this, &CharacterActor::EnterSkill},
        {this, &CharacterActor::ExitSkill});
    _stateMachine.Register(State::Damage, {this, &CharacterActor::UpdateDamage});
    _stateMachine.Register(State::Dead, {this, &CharacterActor::UpdateDead});
    OnUpdate.Add({this, [this] { _stateMachine.Update(); }});
}

Routine CharacterActor::UpdateInit()
{
    TakeModel(CreateModel());
    if (_model.Events())
        _model.Events()->OnHit.Add({this, &CharacterActor::OnSkillHit});
    Status->ExecSpawnAbility();
    if (!_currentSkillRecord)
        if (const auto skills = Status->GetSkillRecords(); !skills.empty())
            SetCurrentSkillRecord(skills.front());
    _stateMachine.Next(State::Idle);
    co_return;
}

Routine CharacterActor::UpdateIdle()
{
    PlayIdleMotion();
    co_return;
}

void CharacterActor::PlayIdleMotion()
{
    constexpr float FadeSeconds = 0.2f;
    _model.Play(Status->IsBreak() ? MstMotionMainTypeEnum::BreakLoop : MstMotionMainTypeEnum::Idle, FadeSeconds);
}

// Out of nowhere, forwards into its place.
void CharacterActor::InvokeIn()
{
    _isRequestRendererEnable = true;
    if (_model.IsSeen())
        _stateMachine.Next(State::In);
}

Routine CharacterActor::UpdateIn()
{
    constexpr float Behind = 4, Seconds = 0.5f;
    Transform* model = _model.Object()->GetTransform();
    _model.Play(MstMotionMainTypeEnum::Run);
    for (float time = 0; time < Seconds; time += Time->DeltaTime)
    {
        model->SetLocalPosition({0, 0, -Behind * (1 - time / Seconds)});
        co_yield Frame();
    }
    model->SetLocalPosition({});
    SetNextIdle();
}

Routine CharacterActor::PlayFirstAttackAnimation()
{
    const auto world = BattleCore::Instance();
    if (SceneObject* effect = world->CreateCommonVfx(MstBattleCommonVfxTypeEnum::FirstAttackLeader, GetSceneObject()))
        world->DestroyLater(effect, 2);
    co_yield _model.PlayToEnd(MstMotionMainTypeEnum::DungeonAttack);
    PlayIdleMotion();
}

void CharacterActor::SetFollowCameraActive(bool isActive) { SetSceneObjectActive(TpsCamera, isActive); }

Routine CharacterActor::UpdateTurnWait()
{
    PlayIdleMotion();
    while (true)
    {
        const bool isOutOfBeats = Group == ActorGroup::Player && Status->CurrentBp() <= 0;
        if (isOutOfBeats || Status->IsSkipTurn())
        {
            _reservedSkillRecord = nullptr;
            RequestTurnEnd();
            co_return;
        }
        if (!IsValidTarget(_lockOnTarget, true))
            SetAutoLockOnTarget();
        if (!_reservedSkillRecord && IsAuto())
            ReserveByItself();
        if (_reservedSkillRecord && (WalkIntoReach() || InvokeSkill(_reservedSkillRecord)))
            co_return;
        _reservedSkillRecord = nullptr;
        if (IsAuto())
        {
            RequestTurnEnd();
            co_return;
        }
        UpdateSkillCollision();
        co_yield Frame();
    }
}

Routine CharacterActor::UpdateDamage()
{
    if (_model.IsSeen())
        co_yield _model.PlayToEnd(
            Status->IsBreak() ? MstMotionMainTypeEnum::BreakKnockBack : MstMotionMainTypeEnum::KnockBack);
    else
        co_yield Seconds(0.2f);
    SetNextIdle();
}

Routine CharacterActor::UpdateDead()
{
    BattleNews::OnMark(Status.get(), BattleNews::Mark::Dead);
    co_yield _model.PlayToEnd(MstMotionMainTypeEnum::Death);
    co_yield WaitForFlyText();
    Die();
    if (const auto system = NormalBattleSystem::Instance())
        system->UpdateActiveOrder();
    co_yield Seconds(0.5f);
    Kill();
}

// ---- its part in the fight

void CharacterActor::StartBattle()
{
    SetAutoLockOnTarget();
    InvokeAbility(*Status.operator->(), MstAbilityTriggerEnum::StartBattle);
}

void CharacterActor::EndBattle() { InvokeAbility(*Status.operator->(), MstAbilityTriggerEnum::EndBattle); }

void CharacterActor::RequestTurnEnd()
{
    if (!_reservedSkillRecord && !IsSkillState())
        _requestTurnEnd = true;
}

bool CharacterActor::IsRequestTurnEnd() const { return !_reservedSkillRecord && !IsSkillState() && _requestTurnEnd; }

bool CharacterActor::IsMoveState() const
{
    return _stateMachine.IsState(State::InputMove) || _stateMachine.IsState(State::AutoMove);
}

Routine CharacterActor::WaitForState(State state)
{
    while (_stateMachine.Current() == state)
        co_yield Frame();
}

Routine CharacterActor::WaitForToIdleState()
{
    while (!IsIdleState() && !IsTurnWaitState())
        co_yield Frame();
}

void CharacterActor::SetNextIdle()
{
    if (!IsSkillState())
        _stateMachine.Next(IsNullOrDead(this) ? State::Dead : _isTurn ? State::TurnWait : State::Idle);
}

Routine CharacterActor::SufferFrom(MstStatusAilmentEnum ailment, MstMessageTypeEnum message)
{
    const StatusAilmentData* held = IsNullOrDead(this) ? nullptr : Status->GetStatusAilmentData(ailment);
    if (!held)
        co_return;
    AttackData attack =
        BuildAttackDataStatusAilment(held->Sender, Status, ailment, held->AddValue, held->BreakValue, held->Overwrite);
    ExecAttackData(attack);
    co_yield Tell(ailment, message);
}

Routine CharacterActor::Tell(MstStatusAilmentEnum ailment, MstMessageTypeEnum message)
{
    if (const auto system = NormalBattleSystem::Instance())
        co_yield system->WaitForBattleInfoWindowWithCamera(
            Message::Get(message, {GetDisplayName(ailment), Status->GetName()}), this);
}

Routine CharacterActor::InvokeStartTurn()
{
    using enum MstStatusAilmentEnum;
    _requestTurnEnd = false;
    auto* world = BattleWorld::Current();
    auto& totals = world->Result->BattleTotalizingData;
    if (const auto* player = dynamic_cast<PlayerEntityStatus*>(Status.get()))
        totals.AddTurnCountPlayer(player->Member());
    else
        totals.AddTurnCountEnemy(Status->GetId());
    if (const auto system = NormalBattleSystem::Instance())
        system->SetActiveCharacter(this);
    SetAutoLockOnTarget();
    Status->Hits.TotalDamage = 0;
    Status->AddActionCount(1);
    if (world->LeaderEnemy() == Status.get())
        ++world->Clock.PlayTurn;
    const auto ended = Status->UpdateStatusAilmentData(true);
    WhenRecovered(ended);

    co_yield SufferFrom(Doom, MstMessageTypeEnum::BattleMsgDoom);
    if (IsNullOrDead(this))
        co_return;
    if (Group == ActorGroup::Player && Status->IsStatusAilment(Burning))
        Status->AddOverDrivePoint(-ParamOf(Burning));
    InvokeAbility(*Status.operator->(), MstAbilityTriggerEnum::StartTurn);
    Status->Calculate();
    Status->UpdateBp();
    if (Group == ActorGroup::Player)
        for (const auto ailment : {Choking, Down})
            if (ailment == Down ? std::ranges::find(ended, Down) != ended.end() : Status->IsStatusAilment(ailment))
                Status->UseBp(ParamOf(ailment));
    BattleNews::OnBpGauge(this);

    _isAutoLockOn = true;
    _isTurn = true;
    if (!Status->IsSkipTurn())
    {
        _stateMachine.Next(State::TurnWait);
        co_return;
    }
    _reservedSkillRecord = nullptr;
    RequestTurnEnd();
}

Routine CharacterActor::InvokeEndTurn()
{
    using enum MstStatusAilmentEnum;
    while (IsDamageState())
        co_yield Frame();
    if (IsNullOrDead(this))
        co_return;
    _isTurn = false;
    _reservedSkillRecord = nullptr;
    co_yield SufferFrom(Poison, MstMessageTypeEnum::BattleMsgPoison);
    co_yield SufferFrom(Burning, MstMessageTypeEnum::BattleMsgBurning);
    co_yield SufferFrom(Choking, MstMessageTypeEnum::BattleMsgChoking);
    if (IsNullOrDead(this))
        co_return;
    if (const auto* held = Status->GetStatusAilmentData(Regenerate))
    {
        AttackData heal = BuildAttackDataHeal(held->Sender, std::max(held->ParameterInt1, 0),
            std::max(held->ParameterInt2, 0), held->TargetParam, held->ExtraPointType);
        ExecAttackData(heal);
        co_yield Tell(Regenerate, MstMessageTypeEnum::BattleMsgRegenerate);
    }
    InvokeAbility(*Status.operator->(), MstAbilityTriggerEnum::EndTurn);
    Status->UpdateStatusEffectData();
    Status->UpdateAdditionalAbility();
    WhenRecovered(Status->UpdateStatusAilmentData(false));
    Status->TurnCount = 0;
    Status->UseTurnPoint();
    if (auto* enemy = dynamic_cast<EnemyEntityStatus*>(Status.get()); enemy && IsAlive(this))
        enemy->PrepareNextAction();
    _stateMachine.Next(State::Idle);
}

} // namespace App
