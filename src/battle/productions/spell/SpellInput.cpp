/*
 * Runs the timed panel of a drawn skill as a chain of coroutines, In, Loop, Out, which EachFrame
 * drives through the state machine. Initialize has to come first, as it sets the limit and hooks
 * the drawing's first touch; WaitForPlay then starts the chain and waits for its end. Loop asks
 * the drawing for its verdict and keeps it in _isComplete, which picks the ending in Out and is
 * what callers read later.
 */
#include "battle/productions/spell/SpellInput.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "engine/Clock.hpp"
#include "records/master/skill.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpellInput)

void SpellInput::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clipPlayer, _nullSpellData, _gaugeTimer, _spellDrawing, _clipPlayerComplete));
    fields.BindOptional(NAMED(_colorExchangeImage, _particleEffectComplete));
}

void SpellInput::WhenCreated()
{
    _stateMachine.Register(State::In, {this, &SpellInput::UpdateIn});
    _stateMachine.Register(State::Loop, {this, &SpellInput::UpdateLoop});
    _stateMachine.Register(State::Out, {this, &SpellInput::UpdateOut});
    UIUtil::SetDisplay(_clipPlayer, false);
}

void SpellInput::Initialize(const Ref<const MstSkillSpellElementRecord>& spellElementRecord)
{
    _limitTime = float(spellElementRecord->Time);
    _spellDrawing->Initialize(spellElementRecord, BattleCore::CreateSpellData(*spellElementRecord, _nullSpellData));
    _spellDrawing->OnStartAction.Add({this, &SpellInput::ResetTime});
    _spellDrawing->OnStartAction.Add({this, &SpellInput::ChangeColor});
    ResetTime();
}

void SpellInput::ChangeColor()
{
    if (_colorExchangeImage)
        _colorExchangeImage->ChangeColor("start");
}

// The loop subtracts before it shows, so the last value may lie below 0 and is held at 0. With a
// limit of 3.5, 0.7 seconds left fill the gauge to 0.2. The limit divides, so it must be above 0.
void SpellInput::SetTime(float time) const { UIUtil::SetGaugeValue(_gaugeTimer, std::max(time, 0.0f) / _limitTime); }

float SpellInput::GetUnscaledDeltaTime() { return NormalBattleSystem::IsBattlePause() ? 0 : Clock::RealDeltaTime(); }

Routine SpellInput::WaitForPlay()
{
    _stateMachine.Next(State::In);
    while (!IsFinish())
        co_yield Frame();
}

Routine SpellInput::UpdateIn()
{
    UIUtil::SetDisplay(_clipPlayer, true);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "In");
    _stateMachine.Next(State::Loop);
}

// The time counts until the first touch, and once more from there.
Routine SpellInput::UpdateLoop()
{
    UIUtil::Restart(_clipPlayer, "Default");
    ResetTime();
    while (_dispTime >= 0 && !_spellDrawing->IsFinish())
    {
        co_yield Frame();
        _dispTime -= GetUnscaledDeltaTime();
        SetTime(_dispTime);
    }
    // Asked once and kept: without a touch chance decides, and a second question could contradict
    // the ending that is shown. A line cut off by the time is judged here too.
    _isComplete = _spellDrawing->IsComplete();
    _stateMachine.Next(State::Out);
}

Routine SpellInput::UpdateOut()
{
    constexpr float Joy = 1.05f;
    if (_isComplete)
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_Spell_Success_01);
        UIUtil::Restart(_clipPlayerComplete, "Default");
        UIUtil::SetDisplay(_particleEffectComplete, true);
        co_yield Seconds(Joy);
    }
    else
        co_yield UIUtil::WaitForPlayAnimation(_clipPlayerComplete, "Fail");
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Out");
    UIUtil::SetDisplay(_clipPlayer, false);
    _stateMachine.Next(State::Finish);
}

} // namespace App
