#pragma once
#include "art/actor/ActorController.hpp"
#include "battle/figures/CharacterModel.hpp"
#include "battle/figures/EntityActor.hpp"
#include "battle/figures/FighterCameras.hpp"
#include "battle/figures/HitReaction.hpp"
#include "battle/figures/SkillDamageCollision.hpp"
#include "battle/figures/SkillUse.hpp"
#include "battle/rules/attack/AttackData.hpp"
#include "core/StateMachine.hpp"

namespace App
{

class CharacterActorController;

// Somebody who fights: takes turns, walks, aims, uses skills, is hit and falls. One source file a subject; the skill
// under way, how it takes a blow and how it is looked at are parts of their own. Whoever isn't seen does all of it in
// no time.
class CharacterActor : public EntityActor
{
public:
    enum class State
    {
        Init,
        Setup,
        In, // runs in
        Idle,
        TurnWait, // its turn: waits for a skill, a step or the end
        InputMove, // led by the stick
        AutoMove,
        Skill,
        Dead,
        Damage,
        Cover // stands in for somebody
    };
    static constexpr float FadeSeconds = 0.2f; // from one motion to the next
    using Actors = std::vector<EntityActor*>; // for a moment: nobody keeps them

    explicit CharacterActor(ActorGroup group);

    const ActorGroup EnemyActorGroup; // the other side

    // ---- its part in the fight: CharacterActor.cpp, Turn.cpp

    void StartBattle();
    void EndBattle();
    void InvokeIn();
    Routine PlayFirstAttackAnimation();
    Routine InvokeStartTurn();
    Routine InvokeEndTurn();
    void RequestTurnEnd(); // not while it uses a skill, or is about to
    bool IsRequestTurnEnd() const;
    bool GetIsTurn() const { return _isTurn; }
    void SetCoverCharacter(CharacterActor* covered); // takes the blow for somebody; none ends it

    State CurrentState() const { return _stateMachine.Current(); }
    bool IsInitState() const { return _stateMachine.IsState(State::Init) || _stateMachine.IsState(State::Setup); }
    bool IsIdleState() const { return _stateMachine.IsState(State::Idle); }
    bool IsTurnWaitState() const { return _stateMachine.IsState(State::TurnWait); }
    bool IsSkillState() const { return _stateMachine.IsState(State::Skill); }
    bool IsDamageState() const { return _stateMachine.IsState(State::Damage); }
    bool IsAutoMoveState() const { return _stateMachine.IsState(State::AutoMove); }
    bool IsMoveState() const { return IsAutoMoveState() || _stateMachine.IsState(State::InputMove); }
    Routine WaitForState(State state); // until it is over
    Routine WaitForToIdleState();
    void SetNextIdle(); // whatever it does when it does nothing: waits for its turn, in it, or falls

    // ---- whom it aims at: Targeting.cpp

    bool IsValidTarget(const EntityActor* target, bool isLockOnTarget) const;
    bool SetLockOnTarget(EntityActor* target); // whether it aims there now
    EntityActor* LockOnTarget() const override { return _lockOnTarget; }
    void SetTempTarget(EntityActor* target); // for a blow that is no skill; its own one waits
    void ResetTempTarget() { _lockOnTarget = _tempTarget; }
    bool IsAutoLockOn() const;
    void SetAutoLockOn(bool isOn) { _isAutoLockOn = isOn; }
    void SetAutoLockOnTarget();

    // Of those that its skill may hit; of equals the first one. None when there is none.
    EntityActor* GetNearestEntityActor(const Actors& actors) const;
    EntityActor* GetFarthestEntityActor(const Actors& actors) const;
    EntityActor* GetLowestHpEntityActor(const Actors& actors) const;
    EntityActor* GetHighestHpEntityActor(const Actors& actors) const;
    EntityActor* GetRandomEntityActor(const Actors& actors) const;
    EntityActor* GetNearestEntityActor(ActorGroup group) const { return GetNearestEntityActor(GetActors(group)); }
    EntityActor* NearestEnemy() const override { return GetNearestEntityActor(EnemyActorGroup); }
    float GetDistanceTo(ActorGroup group) const override;
    static Actors GetActors(ActorGroup group); // alive; Max for everybody
    Actors GetEntityActorsLessThan(float distance) const; // who stands that close, whoever it is

    // ---- where it looks and goes: Movement.cpp

    bool IsRooted() const;
    void SetTargetRotation(Quaternion rotation); // it turns there; who lies on the ground doesn't
    void LookAt(Vector3 place);
    void SetTargetRotationToLockOnTarget(); // at once
    bool CanInputMove() const;
    bool IsArrived(Vector3 place) const;
    void MoveTo(Vector3 place); // as straight as it gets; nowhere that it can't reach
    std::optional<Vector3> GetMovePosition(const MstSkillRecord* skill) const; // to reach its target; none without any
    std::optional<Vector3> GetEnablePosition(Vector3 place) const; // the nearest one that it can reach, if it is free
    bool AutoMove(); // into reach of its target; false when it is there, or can't come nearer
    void SetInitialPosition(); // here its turn begins
    Vector3 InitialPosition() const;
    float GetMoveDistance() const override { return (GetPosition() - InitialPosition()).Length(); }

    // ---- skills: Skills.cpp, SkillUse

    const Ref<const MstSkillRecord>& CurrentSkillRecord() const { return _currentSkillRecord; } // that it aims with
    const Ref<const MstSkillRecord>& GetReservedSkill() const { return _reservedSkillRecord; } // comes next
    Ref<const MstSkillRecord> InvokeSkillRecord() const override { return _skill.Record(); } // under way
    void SetCurrentSkillRecord(const Ref<const MstSkillRecord>& skill);
    void SetReservedSkill(const Ref<const MstSkillRecord>& skill); // none forgets it
    Ref<const MstSkillRecord> GetEffectiveSkill(const EntityActor* target) const; // that it would use by itself
    bool CanInvoke(const MstSkillRecord* skill, int32_t motionIndex = 0) const;
    bool InvokeSkill(const Ref<const MstSkillRecord>& skill);
    bool IsWaitSkill() const; // nothing else may begin yet
    bool IsOverDriveSkill() const { return _skill.IsOverDrive(); }
    const SkillUse::Targets& HitActors() const { return _skill.HitActors(); } // of the skill under way
    bool IsAuto() const; // acts by itself
    bool IsSpellComplete() const override { return _skill.IsSpellComplete(); } // that its skill began with
    int32_t ContinuousSkill() const override { return _skill.Continuous(); } // how often in a row so far
    int32_t GetSkillExpansion(const MstSkillRecord* skill) const; // of its area
    bool IsInDamageArea(const EntityActor* target) const; // of the skill that it aims with
    bool IsTargetInArea(const MstSkillRecord* skill) const;
    Vector3 SkillDirection() const { return _skillDirection; }
    Vector3 SkillCentre() const override;

    // ---- hits: HitReaction

    void WhenAttacked(AttackData& attack) override { _reaction.Take(attack); }
    void ShowHit(const DamageData& damage, const AttackData& attack) override { _reaction.Show(damage, attack); }
    void ShowDoom() override { _reaction.ShowDoom(); }
    void WhenRecovered(const std::vector<MstStatusAilmentEnum>& ailments) override { _reaction.Recover(ailments); }
    void WhenBroken() override;
    void SetOffsetEnable(bool isEnabled) override { _reaction.SetOffsetEnable(isEnabled); }
    SceneObject* PlayStatusVfx(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment) override;
    void PlayDefeatEffect();

    // ---- blows out of turn, by abilities: Counter.cpp

    EntityStatus::Abilities GetValidAbilityCounter(); // against whoever struck it last; once for each blow
    EntityStatus::Abilities GetValidAbilityPursuit(const EntityStatus* target);
    Routine WaitForCounter(Ref<AbilityElementData> element); // strikes whom it aims at
    Routine WaitForPursuit(Ref<AbilityElementData> element);

    // ---- how it is seen: FighterCameras

    bool IsSeen() const { return _model.IsSeen(); }
    Handle<VirtualCamera> TpsCamera; // follows it in its turn
    void SetFollowCameraActive(bool isActive) { _cameras.SetFollowActive(isActive); }
    void ShakeCamera(float duration, float strength) { _cameras.Shake(duration, strength); }
    void SetSkillMode(bool isOn) { _cameras.SetSkillMode(isOn); } // it is looked at by itself
    void SetOverDriveMotion(const Ref<const Clip>& clip) { _model.SetOverDriveMotion(clip); } // none: any other skill's
    const Handle<AnimationCallback>& MotionEvents() const { return _model.Events(); }
    void PlayMotion(MstMotionMainTypeEnum type) { PlayMotion(_model.GetAnimStateName(type)); }
    void PlayMotion(std::string_view motion) { _model.Restart(motion, FadeSeconds); }
    Routine PlayIdleMotion(); // once it has got up
    Routine Pause(float seconds); // for whoever watches; unseen it takes no time

protected:
    void OnStart() override;
    void WhenDestroyed() override;
    virtual SceneObject* CreateModel(SceneObject* parent) = 0; // none when nobody sees it
    virtual void ChooseTarget(bool update); // for the skill that it aims with; `update` keeps one that was drawn
    Actors GetTargets() const; // at whom it may aim by itself, but for itself
    bool IsRendererWanted() const override
    {
        return _isRequestRendererEnable && (!_model.IsSeen() || _cameras.IsInSight());
    }

    CharacterModel _model;

private:
    friend class SkillUse; // what these parts do is done by this figure
    friend class HitReaction;

    void Register();
    void UpdateOwn();
    void LateUpdateOwn();
    Routine UpdateInit();
    Routine UpdateSetup();
    void PrepareEvents();
    Routine UpdateIn();
    Routine UpdateIdle();
    void EnterTurnWait();
    Routine UpdateTurnWait();
    Routine UpdateDead();
    Routine UpdateCover();
    Routine JumpTo(Vector3 place, Quaternion rotation);
    bool IsInterruptSkill() const; // its last one, though it has fallen

    Routine SufferFrom(MstStatusAilmentEnum ailment, MstMessageTypeEnum message);
    Routine SufferElectricShock();
    Routine Tell(MstStatusAilmentEnum ailment, MstMessageTypeEnum message, std::string more = "");
    Routine TellAilments();
    std::vector<std::string> WakeNeighbours(); // who they were
    void LosePoints(MstStatusAilmentEnum ailment, MstCharaStatusTypeEnum type);
    Routine WaifForInvokeAbility(MstAbilityTriggerEnum trigger);

    void SetLockOnTargetByConfig();
    EntityActor* GetNearestTarget() const;
    EntityActor* GetFastestTarget() const;

    void UpdateRotation(float seconds);
    float GetTargetRotationDiff() const; // degrees that it still has to turn
    bool IsRotation() const; // it can turn
    void UpdateSkillDirection();
    void SetNavMeshAgentEnable(bool isEnabled); // else others walk around it
    void EnterMove();
    Routine UpdateInputMove();
    Routine UpdateAutoMove();
    Routine Walk(Vector3 place);
    std::optional<ActorController::CheckDistanceData> GetStickLimit() const;

    bool IsRequiredHit(const MstSkillRecord& skill) const;
    bool IsUseOverDrive() const;
    bool IsCancel() const; // the motion may end here
    bool IsShapeVisible() const;
    bool IsInArea(const MstSkillRecord* skill, const EntityActor* target) const;
    void UpdateSkillCollision();
    void AimMotion(const MstSkillRecord& skill);
    void OnSkillHit(const ClipEvent& event, const AnimEvent::HitData& hit);
    void OnInfo(const ClipEvent& event, const AnimEvent::InfoData& info);

    int64_t SumOfAbilities(const EntityStatus* other, MstAbilityEffectEnum effect);
    Routine StrikeOutOfTurn(Ref<AbilityElementData> element, MstAbilityEffectEnum rateUp);
    void StrikeCustom();

    StateMachine<State> _stateMachine{State::Init};
    float _stateTime = 0; // seconds
    Handle<CharacterActorController> _characterActorController;
    Handle<SceneObject> _transModel; // steps aside with the model
    bool _isTurn = false, _requestTurnEnd = false;
    Handle<CharacterActor> _coverTargetActor;

    Handle<EntityActor> _lockOnTarget, _tempTarget;
    bool _isAutoLockOn = false;
    Vector3 _skillDirection = Forward;
    Quaternion _targetRotation;
    Vector3 _targetPosition; // it walks there

    Ref<const MstSkillRecord> _currentSkillRecord, _reservedSkillRecord;
    SkillUse _skill{*this};
    Handle<SkillDamageCollision> _skillDamageCollision;

    std::optional<std::pair<int64_t, int64_t>> _customAttack; // rate and attributions of a blow out of turn
    HitReaction _reaction{*this};

    FighterCameras _cameras{*this};
};

// Who fights in its name; none for what only lies on the field.
inline CharacterActor* FigureOf(const EntityStatus* status)
{
    return status ? dynamic_cast<CharacterActor*>(status->EntityActor()) : nullptr;
}

} // namespace App
