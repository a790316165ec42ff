#pragma once
#include "core/StateMachine.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

// The book opens, stays open for as long as it is needed, and closes.
class DramaVarnelBook3D final : public Component
{
public:
    enum class State
    {
        Wait,
        In,
        Idle,
        Out,
        End
    };

    void In() { _stateMachine.Next(State::In); }
    void Out() { _stateMachine.Next(State::Out); }
    State GetCurrentState() const { return _stateMachine.Current(); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_director)); }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateIn();
    Routine UpdateOut();
    SequenceTrack::Span GetLoop() const;

    Handle<Director> _director; // a track "Loop…" says which part stays
    StateMachine<State> _stateMachine{State::Wait};
};

} // namespace App
