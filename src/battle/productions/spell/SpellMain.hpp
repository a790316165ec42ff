#pragma once
#include "battle/productions/spell/BattleSpellCutInStart.hpp"
#include "battle/productions/spell/SpellInput.hpp"

namespace App
{

// A skill that wants to be drawn first: one line, before the time is up. All that the fight learns is whether it was
// complete.
class SpellMain final : public QelComponent
{
public:
    static constexpr const char* TemplatePath = "battle/SpellMain";
    enum class State
    {
        Idle,
        Start,
        Draw,
        Result,
        Finish
    };

    void Initialize(const Ref<const MstSkillSpellElementRecord>& spellElementRecord);
    bool IsFinish() const;
    Routine WaitForFinish();
    bool IsComplete() const { return _spellInput->IsComplete(); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_spellCutInStart, _spellInput)); }
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateStart();
    Routine UpdateDraw();

    Handle<BattleSpellCutInStart> _spellCutInStart;
    Handle<SpellInput> _spellInput;
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
