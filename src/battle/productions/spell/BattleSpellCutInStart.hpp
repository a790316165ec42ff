/*
 * Declares the announcement and its states; the state machine holds all of the progress.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Announces that something is about to be drawn.
class BattleSpellCutInStart final : public QelComponent
{
public:
    enum class State
    {
        // The machine starts here and nothing is registered for it, so it rests until Initialize.
        Idle,
        Init,
        In,
        Loop,
        Out,
        Finish
    };

    // Begins the run; the animation itself is started later, from the state machine.
    void Initialize() { _stateMachine.Next(State::Init); }
    bool IsFinish() const { return _stateMachine.IsState(State::Finish); }
    Routine WaitForFinish(); // also when it hasn't begun yet

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    // Without this no state would move on, so the component has to be active while someone waits.
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateIn();
    Routine UpdateOut();

    Handle<ClipPlayer> _clipPlayer;
    Handle<SceneObject> _particleEffect;
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
