#pragma once
#include "battle/hud/info/ChainInfoDamage.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// How many blows the party has landed in a row, what they add to the next one, and how long the row still lasts.
class ChainInfo final : public QelComponent
{
public:
    enum class State
    {
        Wait,
        In,
        Up,
        Max,
        Loop,
        Limit01, // it runs out of time
        Limit02,
        Out
    };

    void Initialize(); // for the present fight
    void SetChain(int32_t chain);
    State CurrentState() const { return _stateMachine.Current(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void Sync(); // with the battle
    void UpdateChain();
    void SetTextCount(int32_t chain) const;
    void SetTimeRate(float rate) const;
    void ChangeStateUp();

    Routine UpdateWait();
    Routine UpdateIn();
    Routine UpdateUp();
    Routine UpdateMax();
    Routine UpdateLoop();
    Routine UpdateLimit01();
    Routine UpdateLimit02();
    Routine UpdateOut();
    Routine Watch(float limit, State next); // until the chain changes, or there is less time than that

    Handle<ClipPlayer> _clipPlayer; // on what is seen
    std::vector<Handle<Label>> _textCounts;
    Handle<Image> _uiGauge;
    std::vector<Handle<SceneObject>> _effCenter; // one a level, of which the middle one is never reached
    std::vector<Handle<ParticleSystem>> _effAura; // the same
    Handle<SceneObject> _transNeedle;
    std::vector<Handle<ChainInfoDamage>> _chainInfoDamages; // of the usual size, and large

    int32_t _chain = -1; // as it is shown
    StateMachine<State> _stateMachine{State::Wait};
};

} // namespace App
