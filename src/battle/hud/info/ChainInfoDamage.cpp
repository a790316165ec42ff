/*
 * Shows the damage rate of a chain and animates it when it changes. SetDamageRate merely stores
 * the wanted rate and the chain length; WaitForChange notices that the shown rate differs and
 * moves the state machine on, and SetTextDamage makes the two equal again. The first change leads
 * from Wait to In, later ones through PreUp to Up or Max.
 */
#include "battle/hud/info/ChainInfoDamage.hpp"

#include "audio/AudioManager.hpp"
#include "base/Format.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ChainInfoDamage)

void ChainInfoDamage::Bind(SceneFields& fields) { fields.Bind(NAMED(_clipPlayerDamage, _textDamages, _damageFormat)); }

void ChainInfoDamage::WhenCreated()
{
    _stateMachineDamage.Register(StateDamage::Wait, {this, &ChainInfoDamage::UpdateWait});
    _stateMachineDamage.Register(StateDamage::In, {this, &ChainInfoDamage::UpdateIn});
    _stateMachineDamage.Register(StateDamage::PreUp, {this, &ChainInfoDamage::UpdatePreUp});
    _stateMachineDamage.Register(StateDamage::Up, {this, &ChainInfoDamage::UpdateUp});
    _stateMachineDamage.Register(StateDamage::Max, {this, &ChainInfoDamage::UpdateMax});
}

void ChainInfoDamage::SetDamageRate(int32_t chain, int64_t value)
{
    _chain = chain;
    _damageRateTemp = value;
}

void ChainInfoDamage::SetTextDamage(int64_t damageRate)
{
    constexpr int64_t PerCent = 100;
    // This ends the difference WaitForChange looks for; without it the next state would be left at
    // once.
    _damageRate = damageRate;
    // Whole-number division drops the rest: 1250 is shown as 12.
    const std::string text = Format(_damageFormat, {damageRate / PerCent});
    for (const auto& label : _textDamages)
        UIUtil::SetText(label, text);
}

Routine ChainInfoDamage::WaitForChange(StateDamage next)
{
    while (_damageRate == _damageRateTemp)
        co_yield Frame();
    _stateMachineDamage.Next(next);
}

Routine ChainInfoDamage::UpdateWait()
{
    UIUtil::SetDisplay(_clipPlayerDamage, false);
    // With both at 0, the display stays hidden until a rate other than 0 is set.
    _damageRate = _damageRateTemp = 0;
    return WaitForChange(StateDamage::In);
}

Routine ChainInfoDamage::UpdateIn()
{
    UIUtil::SetDisplay(_clipPlayerDamage, true);
    SetTextDamage(_damageRateTemp);
    UIUtil::Restart(_clipPlayerDamage, "Default");
    return WaitForChange(StateDamage::PreUp);
}

Routine ChainInfoDamage::UpdatePreUp()
{
    // The length is judged afresh at each change: 14 links go to Up, 15 to Max.
    _stateMachineDamage.Next(_chain >= LongChain ? StateDamage::Max : StateDamage::Up);
    co_return;
}

Routine ChainInfoDamage::UpdateUp()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Chain_DamageUp);
    SetTextDamage(_damageRateTemp);
    UIUtil::Restart(_clipPlayerDamage, "Up");
    return WaitForChange(StateDamage::PreUp);
}

Routine ChainInfoDamage::UpdateMax()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Chain_DamageMax);
    SetTextDamage(_damageRateTemp);
    // A rate set during this clip isn't lost, for WaitForChange compares the two afterwards.
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayerDamage, "Max");
    UIUtil::Restart(_clipPlayerDamage, "MaxLoop");
    co_yield WaitForChange(StateDamage::PreUp);
}

} // namespace App
