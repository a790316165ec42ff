#pragma once
#include "battle/figures/CharacterActor.hpp"

namespace App
{

// Carries out a turn: brings somebody into reach, lets them use the skill that was reserved, and ends the turn. Whoever
// acts by itself gets skill and way from here, too.
class CharacterActorController final : public Component
{
public:
    enum class State
    {
        Ready,
        Idle,
        Auto, // chooses
        WaitMove,
        InvokeSkill,
        WaitSkill,
        Finish
    };

    void Initialize(CharacterActor* characterActor);
    void SetInitialPosition(Vector3 place); // a new turn
    void MoveInitialPosition(Vector3 way) { _initialPosition += way; } // what it can reach moves along
    Vector3 InitialPosition() const { return _initialPosition; }
    bool InvokeAutoMove(); // whether it has set off
    void GiveUp(); // the skill that it had in mind
    State CurrentState() const { return _stateMachine.Current(); }

private:
    void EachFrame() override;
    Routine UpdateIdle();
    Routine UpdateAuto();
    Routine UpdateWaitMove();
    Routine UpdateInvokeSkill();
    Routine UpdateWaitSkill();
    Routine UpdateFinish();
    Routine CarryOut(); // the skill that was reserved
    Routine AnnounceSkill();
    Routine WaitForTarget();
    Ref<const MstSkillRecord> GetInvokeSkill();
    bool HasNothingToDo() const;

    Handle<CharacterActor> _characterActor;
    Vector3 _initialPosition;
    bool _isFresh = false; // nothing was done in this turn yet
    StateMachine<State> _stateMachine{State::Ready};
};

} // namespace App
