/*
 * Shows the chain count, its damage rate and its remaining time by comparing the count on display,
 * _chain, with the battle's counter each frame. Wait keeps everything hidden until the two differ;
 * In, Up and Max start a clip and pass on to Loop, from which Limit01 and Limit02 follow as time
 * runs down. A changed count leads from these three back to Up or Max, or to Out when the chain is
 * gone, and Out ends in Wait.
 */
#include "battle/hud/info/ChainInfo.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/rules/attack/DamageChain.hpp"
#include "core/util/StringExtensions.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ChainInfo)

void ChainInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clipPlayer, _textCounts, _chainInfoDamages));
    fields.BindOptional(NAMED(_uiGauge, _effCenter, _effAura, _transNeedle));
}

void ChainInfo::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &ChainInfo::UpdateWait});
    _stateMachine.Register(State::In, {this, &ChainInfo::UpdateIn});
    _stateMachine.Register(State::Up, {this, &ChainInfo::UpdateUp});
    _stateMachine.Register(State::Max, {this, &ChainInfo::UpdateMax});
    _stateMachine.Register(State::Loop, {this, &ChainInfo::UpdateLoop});
    _stateMachine.Register(State::Limit01, {this, &ChainInfo::UpdateLimit01});
    _stateMachine.Register(State::Limit02, {this, &ChainInfo::UpdateLimit02});
    _stateMachine.Register(State::Out, {this, &ChainInfo::UpdateOut});
    BattleNews::OnSetUp.Add({this, &ChainInfo::Initialize});
    // As _chain starts at -1, setting 0 counts as a change and fills the labels at once.
    SetChain(0);
}

void ChainInfo::Initialize()
{
    // One size is displayed, but UpdateChain goes on feeding the hidden one too.
    const size_t shown = BattleWorld::Current()->Setting->UseChainDamageSizeL ? 1 : 0;
    for (size_t i = 0; i < _chainInfoDamages.size(); ++i)
        UIUtil::SetDisplay(_chainInfoDamages[i], i == shown);
    _stateMachine.Next(State::Wait);
}

void ChainInfo::SetChain(int32_t chain)
{
    // The new count is stored before UpdateChain runs, because that reads _chain.
    if (std::exchange(_chain, chain) != chain)
        UpdateChain();
}

void ChainInfo::Sync() { SetChain(int32_t(BattleWorld::Current()->ChainCounter())); }

void ChainInfo::UpdateChain()
{
    constexpr int Links = 0, ManyLinks = 2;
    SetTextCount(_chain);
    for (const auto& damage : _chainInfoDamages)
        damage->SetDamageRate(_chain, GetChainDamageRate(_chain));
    // A chain of 0 lights no effect, 1 to 14 light index 0, and 15 or more light index 2.
    const int level = _chain < 1 ? -1 : _chain < ChainInfoDamage::LongChain ? Links : ManyLinks;
    for (size_t i = 0; i < _effCenter.size(); ++i)
        UIUtil::SetDisplay(_effCenter[i], int(i) == level);
    for (size_t i = 0; i < _effAura.size(); ++i)
        if (_effAura[i])
            _effAura[i]->Emits = int(i) == level;
}

void ChainInfo::SetTextCount(int32_t chain) const
{
    constexpr int32_t MostDigits = 9'999'999;
    const std::string text = StringExtensions::WithComma(std::clamp(chain, 0, MostDigits));
    for (const auto& label : _textCounts)
        UIUtil::SetText(label, text);
}

void ChainInfo::SetTimeRate(float rate) const
{
    constexpr float Sweep = 156; // degrees from empty to full
    // A rate of 1 turns the needle to 78 degrees, 0.5 to 0, and 0 to -78. The gauge below runs the
    // other way: at a rate of 0.25 it is filled to 0.75.
    if (_transNeedle)
        _transNeedle->GetTransform()->SetLocalRotation(Quaternion::Euler({0, 0, rate * Sweep - Sweep / 2}));
    if (_uiGauge)
        _uiGauge->FillAmount = 1 - rate;
}

void ChainInfo::ChangeStateUp()
{
    const int64_t chain = BattleWorld::Current()->ChainCounter();
    _stateMachine.Next(chain == 0 ? State::Out : chain < ChainInfoDamage::LongChain ? State::Up : State::Max);
}

Routine ChainInfo::UpdateWait()
{
    for (const auto& damage : _chainInfoDamages)
        damage->SetStateWait();
    SetChain(0);
    UIUtil::SetDisplay(_clipPlayer, false);
    UIUtil::Restart(_clipPlayer, "Default");
    // There may be no battle yet. Since the shown count has just been set to 0, any other count
    // ends the wait.
    while (!BattleWorld::Current() || _chain == BattleWorld::Current()->ChainCounter())
        co_yield Frame();
    _stateMachine.Next(State::In);
}

Routine ChainInfo::UpdateIn()
{
    if (const auto system = NormalBattleSystem::Instance(); system && system->IsPlayBattle())
        AudioManager::PlaySe(SeMap::BundleCue::Se_Chain_In);
    Sync();
    UIUtil::SetDisplay(_clipPlayer, true);
    UIUtil::Restart(_clipPlayer, "In");
    _stateMachine.Next(State::Loop);
    co_return;
}

Routine ChainInfo::UpdateUp()
{
    Sync();
    UIUtil::Restart(_clipPlayer, "Up");
    _stateMachine.Next(State::Loop);
    co_return;
}

Routine ChainInfo::UpdateMax()
{
    Sync();
    UIUtil::Restart(_clipPlayer, "Max");
    _stateMachine.Next(State::Loop);
    co_return;
}

// Shared by Loop, Limit01 and Limit02. A changed count goes before the time, so a blow landed just
// as the limit is passed still leads to Up or Max. With a rate of 0.4, Loop gives way to Limit01,
// which then stays until the rate is below 0.25.
Routine ChainInfo::Watch(float limit, State next)
{
    while (true)
    {
        const BattleWorld& world = *BattleWorld::Current();
        if (_chain != world.ChainCounter())
        {
            ChangeStateUp();
            co_return;
        }
        SetTimeRate(world.ChainTimeRate);
        if (world.ChainTimeRate < limit)
        {
            _stateMachine.Next(next);
            co_return;
        }
        co_yield Frame();
    }
}

Routine ChainInfo::UpdateLoop() { return Watch(0.5f, State::Limit01); }

Routine ChainInfo::UpdateLimit01()
{
    UIUtil::Restart(_clipPlayer, "Limit01");
    return Watch(0.25f, State::Limit02);
}

Routine ChainInfo::UpdateLimit02()
{
    UIUtil::Restart(_clipPlayer, "Limit02");
    return Watch(0, State::Out);
}

Routine ChainInfo::UpdateOut()
{
    // The last count stays readable while the clip plays, as Wait is what resets it. A chain begun
    // in the meantime is noticed there.
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Out");
    _stateMachine.Next(State::Wait);
}

} // namespace App
