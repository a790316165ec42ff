/*
 * Leads a drawn skill from the cut-in through the drawing to its result, with the config switched
 * off meanwhile. Initialize readies the input panel and enters Start; from there the states hand
 * on to each other while WaitForFinish polls.
 */
#include "battle/productions/spell/SpellMain.hpp"

#include "battle/flow/NormalBattleSystem.hpp"

namespace App
{

HOVRA_COMPONENT(SpellMain)

void SpellMain::WhenCreated()
{
    _stateMachine.Register(State::Start, {this, &SpellMain::UpdateStart});
    _stateMachine.Register(State::Draw, {this, &SpellMain::UpdateDraw});
    _stateMachine.RegisterActions(State::Result, {this, [] { BattleNews::OnConfigEnabled(true); }},
        {this, [this] { _stateMachine.Next(State::Finish); }});
}

void SpellMain::WhenDestroyed()
{
    // In Finish the entry into Result has already switched the config on again.
    if (!_stateMachine.IsState(State::Finish))
        BattleNews::OnConfigEnabled(true); // the skill was cut short
}

void SpellMain::Initialize(const Ref<const MstSkillSpellElementRecord>& spellElementRecord)
{
    _spellInput->Initialize(spellElementRecord);
    _stateMachine.Next(State::Start);
}

bool SpellMain::IsFinish() const
{
    // The end of the battle also ends the wait, whatever the state; IsComplete may then still be
    // false because the drawing was never judged.
    const auto system = NormalBattleSystem::Instance();
    return (system && system->IsBattleFinished()) || _stateMachine.IsState(State::Finish);
}

Routine SpellMain::WaitForFinish()
{
    while (!IsFinish())
        co_yield Frame();
}

Routine SpellMain::UpdateStart()
{
    BattleNews::OnConfigEnabled(false);
    _spellCutInStart->Initialize();
    co_yield _spellCutInStart->WaitForFinish();
    _stateMachine.Next(State::Draw);
}

Routine SpellMain::UpdateDraw()
{
    co_yield _spellInput->WaitForPlay();
    _stateMachine.Next(State::Result);
}

} // namespace App
