/*
 * Leads a fighter from its arrival to its fall as routines of one state machine. Init builds the
 * model, Setup loads what its motions need, and from there it changes between idling, waiting in
 * its turn, moving, skills, blows and covering until Dead removes it. SetNextIdle is the
 * crossroads to which setup, the run-in and covering return: it chooses the next state from
 * whether the figure is dead and whether it has the turn. UpdateOwn drives the machine, and
 * LateUpdateOwn afterwards reports a death to the abilities. The skill, the reaction to blows and
 * the cameras are separate parts that work on this figure.
 */
#include "battle/figures/CharacterActor.hpp"

#include "art/models/ActorModelUtil.hpp"
#include "audio/AudioManager.hpp"
#include "base/Log.hpp"
#include "battle/figures/BehaviorPlayer.hpp"
#include "battle/figures/CharacterActorController.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/objects/BattleObjectManager.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "engine/ground/NavigationObstacle.hpp"
#include "engine/Tween.hpp"
#include "records/audio/cues.hpp"
#include "records/master/model.hpp"

namespace App
{

namespace
{

constexpr float SlowFadeSeconds = 0.5f; // into what begins out of stillness

} // namespace

CharacterActor::CharacterActor(ActorGroup group)
    : EntityActor(group),
      EnemyActorGroup(group == ActorGroup::Enemy ? ActorGroup::Player : ActorGroup::Enemy)
{
}

void CharacterActor::OnStart()
{
    EntityActor::OnStart();
    Register();
    // Both start from how the figure was placed, so that it doesn't begin by turning away.
    _skillDirection = GetTransform()->ForwardDirection();
    _targetRotation = GetTransform()->Rotation();
    _characterActorController = GetSceneObject()->Add<CharacterActorController>();
    _characterActorController->Initialize(this);
    OnUpdate.Add({this, &CharacterActor::UpdateOwn});
    OnLateUpdate.Add({this, &CharacterActor::LateUpdateOwn});
}

// A state takes its update, then what runs on entering, then what runs on leaving; the empty
// braces at Damage skip the entering.
void CharacterActor::Register()
{
    using Self = CharacterActor;
    _stateMachine.Register(State::Init, {this, &Self::UpdateInit});
    _stateMachine.Register(State::Setup, {this, &Self::UpdateSetup});
    _stateMachine.Register(State::In, {this, &Self::UpdateIn});
    _stateMachine.Register(State::Idle, {this, &Self::UpdateIdle},
        {this,
            [this]
            {
                // A request left over from the last turn would otherwise end the next one at once.
                _requestTurnEnd = false;
                SetRimBlinkYellow();
            }},
        {this, [this] { SetRimBlinkYellow(false); }});
    _stateMachine.Register(State::TurnWait, {this, &Self::UpdateTurnWait}, {this, &Self::EnterTurnWait});
    _stateMachine.Register(State::InputMove, {this, &Self::UpdateInputMove}, {this, &Self::EnterMove});
    _stateMachine.Register(State::AutoMove, {this, &Self::UpdateAutoMove}, {this, &Self::EnterMove});
    _stateMachine.Register(
        State::Skill, {&_skill, &SkillUse::Update}, {&_skill, &SkillUse::Enter}, {&_skill, &SkillUse::Exit});
    _stateMachine.Register(State::Damage, {&_reaction, &HitReaction::Update}, {}, {this, [this] { SetRimBlinkRed(); }});
    _stateMachine.Register(State::Dead, {this, &Self::UpdateDead});
    _stateMachine.Register(State::Cover, {this, &Self::UpdateCover});
    // UpdateOwn adds the frame's time after the machine has run, so a state entered during that
    // update already has one frame on its clock.
    _stateMachine.OnChangedState = {this, [this](State) { _stateTime = 0; }};
}

void CharacterActor::WhenDestroyed()
{
    CommonUtil::SafeDestroySceneObject(_skillDamageCollision);
    EntityActor::WhenDestroyed();
}

void CharacterActor::UpdateOwn()
{
    _stateMachine.Update();
    _stateTime += Time->DeltaTime;
    UpdateRotation(Time->DeltaTime);
}

void CharacterActor::LateUpdateOwn()
{
    // Its own abilities for dying go off before those of the others that answer a friend's death.
    if (_reaction.NoticeDeath())
    {
        InvokeAbility(*Status, MstAbilityTriggerEnum::Die);
        BattleWorld::Current()->InvokeEveryoneAbility(MstAbilityTriggerEnum::FriendDie, Status.get());
    }
    if (_model.IsSeen())
    {
        UpdateSkillCollision();
        _cameras.Update();
    }
}

// ---- how it comes

Routine CharacterActor::UpdateInit()
{
    const auto core = BattleCore::Instance();
    _transModel = new SceneObject("Model", GetSceneObject());
    SceneObject* model = CreateModel(_transModel);
    // A missing model counts as a failure just in a battle that is seen; otherwise the figure goes
    // on without one.
    if (!model && core && core->IsSeen())
    {
        Log::Warning("battle", "no model for ", Status->GetName());
        Kill(); // the fight goes on without it
        co_return;
    }
    TakeModel(model);
    if (const auto obstacle = GetSceneObject()->Get<NavigationObstacle>())
        obstacle->Radius = BattleModelRadius();
    _cameras.Create();
    _stateMachine.Next(State::Setup);
}

// Whatever its motions throw is there before it fights.
void CharacterActor::PrepareEvents()
{
    const auto& events = _model.Events();
    if (!events)
        return;
    const auto pool = ObjectPoolManager::Instance();
    for (const auto& skill : Status->GetSkillRecords())
    {
        events->SetSkillTag(skill->Id);
        // Goes through the motions of each skill and starts loading their effects. Motions that
        // the model lacks are passed over, and UpdateSetup does the waiting.
        for (const std::string& motion : _model.GetAnimStateNameList(*skill))
            if (const auto* state = _model.Find(motion))
                for (const int64_t vfxId : events->GetEventInfo(state->Source.get()).GetUseVfxIds())
                    pool->LoadVfx(vfxId);
    }
    events->SetSelfObj(_model.Object(), _model.Object(), _transModel);
    events->OnHit.Add({this, &CharacterActor::OnSkillHit});
    events->OnInfo.Add({this, &CharacterActor::OnInfo});
}

Routine CharacterActor::UpdateSetup()
{
    // Has to come before the wait below, which is for the loads that it starts.
    PrepareEvents();
    if (_model.IsSeen())
    {
        co_yield ObjectPoolManager::Instance()->WaitForLoading();
        GetSceneObject()->Add<BehaviorPlayer>()->Initialize(this, _model);
    }
    Status->ExecSpawnAbility();
    // Keeps a skill that has been chosen already; a fighter without skills goes on with none.
    if (!_currentSkillRecord)
        if (const auto skills = Status->GetSkillRecords(); !skills.empty())
            SetCurrentSkillRecord(skills.front());
    SetNextIdle(); // or down, without a hit point left
}

void CharacterActor::InvokeIn()
{
    // A seen figure is hidden until UpdateIn has moved its model back to the starting point. An
    // unseen one stays in its state and skips the run.
    _isRequestRendererEnable = !_model.IsSeen();
    if (_model.IsSeen())
        _stateMachine.Next(State::In);
}

// Out of nowhere, forwards into its place.
Routine CharacterActor::UpdateIn()
{
    constexpr float Behind = 4, WaitSeconds = 0.25f, RunSeconds = 0.5f;
    _model.Play(MstMotionMainTypeEnum::Run, SlowFadeSeconds);
    Transform* model = _transModel->GetTransform();
    const Vector3 place = model->LocalPosition();
    // Just the model steps back, while the figure itself stands in its place from the beginning.
    // The model stays hidden for 0.25 seconds, then covers the 4 units in 0.5 seconds, which is 8
    // units a second.
    model->SetLocalPosition(place - Forward * Behind);
    co_yield Seconds(WaitSeconds);
    _isRequestRendererEnable = true;
    Tween::Move(_transModel, place, RunSeconds, {.Way = Ease::Linear});
    co_yield Seconds(RunSeconds);
    SetNextIdle();
}

Routine CharacterActor::PlayFirstAttackAnimation()
{
    constexpr float LifeTime = 2;
    const auto core = BattleCore::Instance();
    if (_model.Events())
        _model.Events()->SetSkillTag(0);
    if (SceneObject* effect = core->CreateCommonVfx(MstBattleCommonVfxTypeEnum::FirstAttackLeader, GetSceneObject()))
        core->DestroyLater(effect, LifeTime);
    co_yield _model.PlayToEnd(MstMotionMainTypeEnum::DungeonAttack, SlowFadeSeconds);
    co_yield PlayIdleMotion();
}

// ---- between two actions

Routine CharacterActor::PlayIdleMotion()
{
    using enum MstMotionMainTypeEnum;
    constexpr float Quickly = 0.1f;
    while (_reaction.IsRecovering())
        co_yield Frame();
    // The order of these checks is their precedence: who is both down and frozen lies on the
    // ground, and a break wins over freezing.
    if (Status->IsStatusAilment(MstStatusAilmentEnum::Down))
        _model.Play(FallDownLoop, Quickly);
    else if (Status->IsBreak())
        _model.Play(BreakLoop, Quickly);
    else if (Status->IsStatusAilment(MstStatusAilmentEnum::Freeze))
        _model.Play(UnableActGround, Quickly);
    else
        _model.PlayIdle(FadeSeconds);
}

// Enemies go on watching whom they will attack.
Routine CharacterActor::UpdateIdle()
{
    co_yield PlayIdleMotion();
    const auto system = NormalBattleSystem::Instance();
    // Unseen, or without a battle system, the routine ends here and the figure simply remains in
    // Idle.
    while (system && _model.IsSeen())
    {
        if (Group == ActorGroup::Enemy && system->IsInAction())
        {
            if (_lockOnTarget)
                LookAt(_lockOnTarget->GetPosition());
            UpdateSkillDirection();
            // Comes after the turning, so a newly chosen target is looked at from the next frame
            // on.
            ChooseTarget(true);
        }
        co_yield Frame();
    }
}

void CharacterActor::EnterTurnWait()
{
    // The reserved skill is tested for its place in the running series. If it doesn't fit, the
    // count is reset with it, and the next skill begins a new series.
    if (!CanInvoke(_reservedSkillRecord, _skill.Continuous()))
    {
        _skill.ResetContinuous();
        _reservedSkillRecord = nullptr;
    }
    // Enemies may walk whenever they are alive, the player's side just with battle points left; at
    // 0 points its agent is off and others walk around it.
    SetNavMeshAgentEnable(!IsNullOrDead(this) && (Group == ActorGroup::Enemy || Status->CurrentBp() > 0));
    LookAt(GetPosition() + _skillDirection);
}

Routine CharacterActor::UpdateTurnWait()
{
    co_yield PlayIdleMotion();
    const auto core = BattleCore::Instance();
    while (true)
    {
        const bool isSkipped = Status->IsSkipTurn();
        if (isSkipped || (Group == ActorGroup::Player && Status->CurrentBp() <= 0))
        {
            // A skipped turn drops the reserved skill in any case. Without battle points it stays
            // if it can still be used, and RequestTurnEnd then does nothing because of it.
            if (isSkipped || !CanInvoke(_reservedSkillRecord))
                _reservedSkillRecord = nullptr;
            RequestTurnEnd(); // not before overdrive, which costs nothing, if that was asked for in time
            co_return;
        }
        // The target can fall or become invalid during the turn, so it is checked in every frame
        // of waiting.
        if (!IsValidTarget(_lockOnTarget, true))
        {
            SetAutoLockOnTarget();
            SetTargetRotationToLockOnTarget();
        }
        if (!Status->IsStatusAilment(MstStatusAilmentEnum::Berserker) && CanInputMove()
            && core->ActorController.IsMove())
        {
            _stateMachine.Next(State::InputMove);
            co_return;
        }
        co_yield Frame();
    }
}

void CharacterActor::SetNextIdle()
{
    // Leaves a skill under way alone. A fallen figure goes to Dead unless an interrupt skill of
    // its own is still due; then it waits or idles like a living one.
    if (!IsSkillState())
        _stateMachine.Next(IsNullOrDead(this) && !IsInterruptSkill() ? State::Dead
                : _isTurn                                            ? State::TurnWait
                                                                     : State::Idle);
}

bool CharacterActor::IsInterruptSkill() const
{
    const auto system = NormalBattleSystem::Instance();
    return system && system->IsInterruptSkill(this);
}

Routine CharacterActor::WaitForState(State state)
{
    // Looks once a frame, so a state that is left and entered again in between counts as never
    // left.
    while (_stateMachine.Current() == state)
        co_yield Frame();
}

Routine CharacterActor::WaitForToIdleState()
{
    while (!IsIdleState() && !IsTurnWaitState())
        co_yield Frame();
}

Routine CharacterActor::Pause(float seconds)
{
    if (_model.IsSeen())
        co_yield Seconds(seconds);
}

// ---- in somebody's place

void CharacterActor::SetCoverCharacter(CharacterActor* covered)
{
    // Whoever covers somebody already can't be given another; the first has to be ended with null.
    // Clearing the handle is also the sign on which UpdateCover jumps back.
    if (_coverTargetActor && covered)
        return;
    _coverTargetActor = covered;
    if (covered)
        _stateMachine.Next(State::Cover);
}

Routine CharacterActor::JumpTo(Vector3 place, Quaternion rotation)
{
    constexpr float Height = 1, JumpSeconds = 0.2f;
    const Vector3 from = GetTransform()->Position();
    const Quaternion before = GetTransform()->Rotation();
    // Set at once, or UpdateRotation would pull the figure towards its old direction during the
    // jump and after it.
    _targetRotation = rotation;
    // An unseen figure skips the loop and is put in its place without losing a frame.
    for (float time = 0; _model.IsSeen() && time < JumpSeconds; time += Time->DeltaTime)
    {
        const float share = time / JumpSeconds;
        // The arc is 0 at both ends and highest halfway: at share 0.5 it adds 4 * 1 * 0.5 * 0.5 =
        // 1 unit, the full Height.
        GetTransform()->SetPosition(Lerp(from, place, share) + Up * (4 * Height * share * (1 - share)));
        GetTransform()->SetRotation(Quaternion::Slerp(before, rotation, share));
        co_yield Frame();
    }
    // The loop stops before share reaches 1, so the last step to the exact place is made here.
    GetTransform()->SetPosition(place);
    GetTransform()->SetRotation(rotation);
}

Routine CharacterActor::UpdateCover()
{
    // Remembered before the jump, because the figure itself moves and has to find its way back.
    const Vector3 place = GetTransform()->Position();
    const Quaternion rotation = GetTransform()->Rotation();
    const CharacterActor* attacker = NormalBattleSystem::ActiveCharacter();
    if (const Handle<CharacterActor> covered = _coverTargetActor)
    {
        // Without an attacker, or with one on the very same spot, there is no direction to face,
        // and the figure keeps its rotation.
        const Vector3 way = attacker ? attacker->GetPosition() - covered->GetPosition() : Vector3();
        co_yield JumpTo(covered->GetTransform()->Position(), way == Vector3() ? rotation : Quaternion::LookAt(way));
        while (_coverTargetActor)
            co_yield Frame();
        co_yield JumpTo(place, rotation);
    }
    SetNextIdle();
}

// ---- how it goes

void CharacterActor::WhenBroken()
{
    _reaction.WhenBroken();
    // The same removal as in UpdateDead, so a break already has this effect and not just death.
    if (const auto objects = BattleObjectManager::Instance())
        objects->RemoveBattleObject(Status.get());
}

SceneObject* CharacterActor::PlayStatusVfx(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment)
{
    const auto core = BattleCore::Instance();
    if (!core || !_model.IsSeen())
        return nullptr;
    SceneObject* effect = core->PlayCharaStatusVfx(type, ailment, Status->GetVfxSizeEnum(), this);
    if (effect && !IsRendererEnabled() && type != MstBattleCharaStatusTypeEnum::Death) // which outlasts its figure
        ActorModelUtil::SetRendererEnable(effect, false); // it appears with its figure
    return effect;
}

// Its burst is all that is left to see.
void CharacterActor::PlayDefeatEffect()
{
    constexpr float LifeTime = 2;
    const auto core = BattleCore::Instance();
    // Hidden before the burst begins; PlayStatusVfx makes an exception for Death, or it would hide
    // the burst as well.
    SetRendererEnable(false);
    if (SceneObject* effect = PlayStatusVfx(MstBattleCharaStatusTypeEnum::Death, MstStatusAilmentEnum::None))
    {
        // Moved out of the figure, which may be gone before the burst's 2 seconds are over.
        effect->SetParent(core->ObjectRoot());
        core->DestroyLater(effect, LifeTime);
    }
}

Routine CharacterActor::UpdateDead()
{
    constexpr float LeastSeconds = 0.5f;
    BattleNews::OnMark(Status.get(), BattleNews::Mark::Dead);
    co_yield WaitForFlyText();
    const auto core = BattleCore::Instance();
    const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(Status.get());
    if (enemy && _model.IsSeen())
    {
        PlayDefeatEffect();
        // Nothing drops without a treasure id above 0, or when the fallen enemy is about to turn
        // into something else.
        if (const int64_t treasure = enemy->GetTreasureModelId(); treasure > 0 && !_skill.IsTransforming())
        {
            using Cue = SeMap::BundleCue;
            core->InstantiateTreasure(treasure, *GetSceneObject());
            // Ids 1 and 2 play the first sound, 3 and above the second.
            AudioManager::PlaySe(treasure > 2 ? Cue::Se_Drop_Treasure02 : Cue::Se_Drop_Treasure01);
        }
        AudioManager::PlaySe(SeMap::BundleCue::Se_DeadEnemy);
    }
    if (const auto objects = BattleObjectManager::Instance())
        objects->RemoveBattleObject(Status.get());
    // The transformation is finished before Die, and the order of turns is updated after it, when
    // the figure has already fallen.
    co_yield _skill.InvokeTransformation();
    Die();
    const auto system = NormalBattleSystem::Instance();
    if (system)
        system->UpdateActiveOrder();

    const std::string motion = _model.GetAnimStateName(MstMotionMainTypeEnum::Death);
    // The death motion plays for its full length before the figure is removed. Without one, a seen
    // figure still stays for half a second and an unseen one goes at once.
    if (const auto* state = _model.Find(motion))
    {
        _model.Restart(motion, FadeSeconds);
        co_yield Seconds(state->Length());
    }
    else
        co_yield Pause(LeastSeconds);
    SetSelectActorCameraActive(false);
    Kill();
}

// ---- its part in the fight

void CharacterActor::StartBattle()
{
    // Aims first, so that abilities set off by the start can find a target.
    SetAutoLockOnTarget();
    InvokeAbility(*Status, MstAbilityTriggerEnum::StartBattle);
}

void CharacterActor::EndBattle() { InvokeAbility(*Status, MstAbilityTriggerEnum::EndBattle); }

void CharacterActor::RequestTurnEnd()
{
    // A request made during a skill, or with one reserved, is dropped and not kept for later.
    if (!_reservedSkillRecord && !IsSkillState())
        _requestTurnEnd = true;
}

// Asks about skills again, since one may have been reserved after the request. The flag stays set
// meanwhile and counts once that skill is over, unless entering Idle has cleared it.
bool CharacterActor::IsRequestTurnEnd() const { return !_reservedSkillRecord && !IsSkillState() && _requestTurnEnd; }

} // namespace App
