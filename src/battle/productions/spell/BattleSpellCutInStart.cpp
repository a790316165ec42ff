/*
 * Plays the announcement before a spell is drawn, as a chain of states from Init over In and Out
 * to Finish. Each step starts the next one itself, and EachFrame drives the machine. Outside code
 * only starts it with Initialize and waits for Finish.
 */
#include "battle/productions/spell/BattleSpellCutInStart.hpp"

#include "audio/AudioManager.hpp"
#include "records/audio/cues.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleSpellCutInStart)

void BattleSpellCutInStart::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clipPlayer));
    fields.BindOptional(NAMED(_particleEffect));
}

void BattleSpellCutInStart::WhenCreated()
{
    _stateMachine.RegisterActions(State::Init, {}, {this, [this] { _stateMachine.Next(State::In); }});
    _stateMachine.Register(State::In, {this, &BattleSpellCutInStart::UpdateIn});
    _stateMachine.Register(State::Out, {this, &BattleSpellCutInStart::UpdateOut});
    UIUtil::SetDisplay(_clipPlayer, false);
}

Routine BattleSpellCutInStart::WaitForFinish()
{
    // This polls for Finish alone, so without a call to Initialize it never returns.
    while (!IsFinish())
        co_yield Frame();
}

Routine BattleSpellCutInStart::UpdateIn()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Spell_CutIn_01);
    UIUtil::SetDisplay(_clipPlayer, true);
    UIUtil::SetDisplay(_particleEffect, true);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "In");
    _stateMachine.Next(State::Out);
}

Routine BattleSpellCutInStart::UpdateOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Out");
    // Hidden before Finish is entered, so that whoever waits goes on with the banner already gone.
    UIUtil::SetDisplay(_clipPlayer, false);
    _stateMachine.Next(State::Finish);
}

} // namespace App
