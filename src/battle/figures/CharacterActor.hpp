#pragma once
#include "battle/attack/AttackData.hpp"
#include "battle/figures/CharacterModel.hpp"
#include "battle/figures/EntityActor.hpp"
#include "battle/figures/SkillDamageCollision.hpp"
#include "core/StateMachine.hpp"

namespace App
{

// Somebody who fights: takes turns, walks, aims, uses skills, is hit and falls. One source file a subject.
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
        InputMove,
        AutoMove,
        Skill,
        Dead,
        Damage,
        Cover // stands in for somebody
    };

    explicit CharacterActor(ActorGroup group);

    const ActorGroup EnemyActorGroup; // the other side

    // ---- its part in the fight: CharacterActor.cpp

    void StartBattle();
    void EndBattle();
    void InvokeIn();
    Routine InvokeStartTurn();
    Routine InvokeEndTurn();
    void RequestTurnEnd(); // not while it uses a skill, or is about to
    bool IsRequestTurnEnd() const;
    bool GetIsTurn() const { return _isTurn; }

    State CurrentState() const { return _stateMachine.Current(); }
    bool IsInitState() const { return _stateMachine.IsState(State::Init) || _stateMachine.IsState(State::Setup); }
    bool IsIdleState() const { return _stateMachine.IsState(State::Idle); }
    bool IsTurnWaitState() const { return _stateMachine.IsState(State::TurnWait); }
    bool IsSkillState() const { return _stateMachine.IsState(State::Skill); }
    bool IsDamageState() const { return _stateMachine.IsState(State::Damage); }
    bool IsMoveState() const;
    Routine WaitForState(State state); // until it is over
    Routine WaitForToIdleState();
    void SetNextIdle(); // whatever it does when it does nothing: waits for its turn, in it, or falls

    // ---- whom it aims at, and where it goes: Targeting.cpp

    bool IsValidTarget(const EntityActor* target, bool isLockOnTarget) const;
    bool SetLockOnTarget(EntityActor* target); // whether it aims there now
    EntityActor* LockOnTarget() const override { return _lockOnTarget; }
    bool IsAutoLockOn() const;
    void SetAutoLockOn(bool isOn) { _isAutoLockOn = isOn; }
    virtual void SetAutoLockOnTarget();
    bool IsInDamageArea(const EntityActor* target) const; // of its skill
    bool IsTargetInArea(const MstSkillRecord* skill) const;
    bool AutoMove(); // into reach of its target; false when it is there, or can't come nearer
    void SetInitialPosition() { _initialPosition = GetPosition(); }
    Vector3 InitialPosition() const { return _initialPosition; } // at the beginning of its turn
    float GetMoveDistance() const override { return (GetPosition() - _initialPosition).Length(); }
    float GetDistanceTo(ActorGroup group) const override;
    EntityActor* GetNearestEntityActor(ActorGroup group) const; // of those that its skill may hit
    EntityActor* NearestEnemy() const override { return GetNearestEntityActor(EnemyActorGroup); }

    // ---- skills: Skills.cpp

    const Ref<const MstSkillRecord>& CurrentSkillRecord() const { return _currentSkillRecord; } // that it aims with
    const Ref<const MstSkillRecord>& GetReservedSkill() const { return _reservedSkillRecord; } // comes next
    Ref<const MstSkillRecord> InvokeSkillRecord() const override { return _invokeSkillRecord; } // under way
    void SetCurrentSkillRecord(const Ref<const MstSkillRecord>& skill);
    void SetReservedSkill(const Ref<const MstSkillRecord>& skill); // none forgets it
    bool CanInvoke(const MstSkillRecord* skill) const;
    bool InvokeSkill(const Ref<const MstSkillRecord>& skill);
    bool IsOverDriveSkill() const;
    bool IsAuto() const; // acts by itself
    bool IsSpellComplete() const override { return _spellComplete; }
    int32_t ContinuousSkill() const override { return _continuousSkill; } // how often in a row so far

    // ---- hits: Hits.cpp

    void ExecAttackData(AttackData& attack) override;
    void ShowHit(const DamageData& damage, const AttackData& attack) override;
    SceneObject* PlayStatusVfx(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment) override;

    void PlayMotion(MstMotionMainTypeEnum type) { _model.Play(type); }
    Routine PlayFirstAttackAnimation();

    Handle<VirtualCamera> TpsCamera; // follows it in its turn
    void SetFollowCameraActive(bool isActive);

protected:
    void OnStart() override;
    virtual SceneObject* CreateModel() = 0; // none when nobody sees it
    bool IsRendererWanted() const override { return _isRequestRendererEnable; }
    virtual Ref<const MstSkillRecord> GetInvokeSkill(); // the next one that it would use by itself; none to end its
                                                        // turn

private:
    Routine UpdateInit();
    Routine UpdateIdle();
    Routine UpdateTurnWait();
    Routine UpdateIn();
    Routine UpdateAutoMove();
    void PlayIdleMotion();
    void LookAt(Vector3 place);
    bool IsInArea(const MstSkillRecord* skill, const EntityActor* target) const;
    std::optional<Vector3> GetMovePosition() const; // from which its skill reaches the target, or as near as it gets
    bool WalkIntoReach();
    void UpdateSkillCollision(); // while the player chooses
    void RemoveSkillCollision();
    void ReserveByItself();
    void EnterSkill();
    Routine UpdateSkill();
    void ExitSkill();
    Routine UpdateDamage();
    Routine UpdateDead();
    void InvokeDie();
    void OnSkillHit(const ClipEvent& event, const AnimEvent::HitData& hit);
    void OnSkillHitInt(int64_t rate, bool isLast); // one blow of the skill, on everybody that it hits
    Routine SufferFrom(MstStatusAilmentEnum ailment, MstMessageTypeEnum message);
    Routine Tell(MstStatusAilmentEnum ailment, MstMessageTypeEnum message);

    StateMachine<State> _stateMachine{State::Init};
    bool _isTurn = false, _requestTurnEnd = false;
    Handle<EntityActor> _lockOnTarget;
    bool _isAutoLockOn = false;
    Vector3 _initialPosition;
    Ref<const MstSkillRecord> _currentSkillRecord, _reservedSkillRecord, _invokeSkillRecord;
    bool _spellComplete = false;
    int32_t _continuousSkill = 0;
    std::vector<Handle<EntityStatus>> _hitActors; // of the skill under way
    int64_t _doneDamageRate = 0; // of its blows so far, per ten thousand
    Vector3 _destination;
    Handle<SkillDamageCollision> _skillCollision;

protected:
    CharacterModel _model;
};

} // namespace App
