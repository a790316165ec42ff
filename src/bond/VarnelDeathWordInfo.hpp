#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How many Knots the crew has in a world layer, and how many open the next story: bond/DeathWordInfo.json
class VarnelDeathWordInfo final : public QelComponent
{
public:
    void Initialize(int64_t worldLayerId); // and shows it; 0 is none
    void BringIn() { _stateMachine.Next(State::Init); }
    bool IsReady() const { return _stateMachine.IsState(State::Idle); }
    Routine Dismiss();

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Close
    };

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_nullRoot, _currentPointText, _nextPointText, _animation));
    }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateInit();
    Routine UpdateWait();

    Handle<SceneObject> _nullRoot;
    Handle<Label> _currentPointText, _nextPointText;
    Handle<ClipPlayer> _animation; // "Default", "Out"
    StateMachine<State> _stateMachine{State::Init};
    bool _isInit = false;
};

} // namespace App
