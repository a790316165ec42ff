/*
 * Brings up the timer ring once a chain is long enough and its time is running, and sends it off
 * when that time stops. The switch is made before the base class has its frame, and the gauge
 * follows the battle's time rate after it.
 */
#include "battle/hud/info/ChainInfoTimer.hpp"

#include "battle/hud/info/ChainInfoDamage.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ChainInfoTimer)

void ChainInfoTimer::Bind(SceneFields& fields)
{
    ClipMark::Bind(fields);
    fields.Bind(NAMED(_uiGauge));
}

void ChainInfoTimer::EachFrame()
{
    const auto* world = BattleWorld::Current();
    if (!_isInitialized || !world)
        return;
    const bool isRunning = world->EnableChainTime > 0;
    // Once in Loop, a shorter chain doesn't take the ring away; only the end of the chain time
    // does.
    if (CurrentState() == State::Idle && isRunning && !world->Setting->IsContinuousChain
        && world->ChainCounter() >= ChainInfoDamage::LongChain)
        SetActive(true);
    else if (CurrentState() == State::Loop && !isRunning)
        SetActive(false);
    ClipMark::EachFrame();
}

void ChainInfoTimer::AfterFrame()
{
    if (const auto* world = BattleWorld::Current())
        UIUtil::SetGaugeValue(_uiGauge, world->ChainTimeRate);
}

} // namespace App
