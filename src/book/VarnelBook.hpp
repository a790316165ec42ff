#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// The book itself, below the pages: it slides in, opens, turns a leaf and closes as its canvas asks.
class VarnelBook final : public QelComponent
{
public:
    enum class AnimationState
    {
        None,
        VarnelIn,
        KeywordList,
        KeywordListToTop,
        ScenarioList,
        ScenarioListToTop,
        RedoList,
        RedoListToTop,
        CloseLoop,
        QuestResult,
        VarnelOpenIn,
        VarnelOpen
    };

    void Initialize(Handle<SceneObject> parent) { _parent = parent; }
    bool IsReady() const { return _stateMachine.IsState(State::Idle); }
    void SetBookVisible(bool isVisible);
    Routine PlayAnimation(AnimationState animState, bool force); // nothing when it was the last one, unless forced
    void SkipAnimation(); // of a book that opens for a result

private:
    enum class State
    {
        Init,
        Wait,
        Idle
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine OpenBook();

    Handle<ClipPlayer> _rootAnimation, _bookAnimation; // how it lies there; its cover and leaves
    Handle<SceneObject> _openEffect;

    Handle<SceneObject> _parent;
    AnimationState _animState{};
    StateMachine<State> _stateMachine{State::Init};
    bool _isSkip = false;
};

} // namespace App
