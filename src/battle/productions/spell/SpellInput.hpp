#pragma once
#include "battle/productions/spell/SpellDrawing.hpp"
#include "engine/ClipPlayer.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// The panel around a drawing: how much time is left, and what came of it.
class SpellInput final : public QelComponent
{
public:
    enum class State
    {
        Idle,
        In,
        Loop,
        Out,
        Finish
    };

    void Initialize(const Ref<const MstSkillSpellElementRecord>& spellElementRecord);
    Routine WaitForPlay();
    bool IsFinish() const { return _stateMachine.IsState(State::Finish); }
    bool IsComplete() const { return _isComplete; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void ResetTime() { _dispTime = _limitTime; }
    void ChangeColor();
    void SetTime(float time) const;
    static float GetUnscaledDeltaTime(); // stands still under the menu
    Routine UpdateIn();
    Routine UpdateLoop();
    Routine UpdateOut();

    Handle<ClipPlayer> _clipPlayer;
    Handle<SceneObject> _nullSpellData;
    Handle<QelUIGauge> _gaugeTimer;
    Handle<QelUIColorExchange> _colorExchangeImage;
    Handle<SpellDrawing> _spellDrawing;
    Handle<ClipPlayer> _clipPlayerComplete; // what came of it
    Handle<SceneObject> _particleEffectComplete;

    float _limitTime = 3.5f, _dispTime = 0; // real seconds; left
    bool _isComplete = false;
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
