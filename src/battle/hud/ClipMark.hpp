#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Comes with the clip "Default", stays with "Loop" and goes with "Out".
class ClipMark : public QelComponent
{
public:
    enum class State
    {
        Idle,
        In,
        Loop,
        Out
    };

    bool IsActive() const { return _stateMachine.IsState(State::In) || _stateMachine.IsState(State::Loop); }
    void SetActive(bool isActive);

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer)); }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    State CurrentState() const { return _stateMachine.Current(); }
    virtual Routine Stay(); // while it is active
    virtual std::string OutClip() { return "Out"; }

    Handle<ClipPlayer> _clipPlayer; // on what is seen

private:
    Routine UpdateIdle();
    Routine UpdateIn();
    Routine UpdateOut();

    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
