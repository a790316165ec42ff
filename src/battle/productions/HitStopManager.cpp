/*
 * Slows the battle through a factor on its time scale and puts it back to 1 afterwards. Slow
 * starts Exec, which EachFrame advances; a pause ends it early.
 */
#include "battle/productions/HitStopManager.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "engine/Clock.hpp"

namespace App
{

HOVRA_COMPONENT(HitStopManager)

void HitStopManager::Slow(float duration, float timeScale, float delay)
{
    if (_isPaused || !NormalBattleSystem::Exists())
        return;
    // A stop that is replaced never reaches its own reset at the end of Exec.
    SetFactor(1);
    _stop.Start(Exec(duration, timeScale, delay));
}

void HitStopManager::SetPause(bool isPaused)
{
    _isPaused = isPaused;
    if (!isPaused)
        return;
    _stop.Stop();
    SetFactor(1);
}

void HitStopManager::SetFactor(float factor)
{
    if (NormalBattleSystem::Exists())
        NormalBattleSystem::Instance()->TimeScale.SetHitStop(factor);
}

// By the real clock, as the battle's own hardly moves; while the menu is open neither does.
Routine HitStopManager::Exec(float duration, float timeScale, float delay)
{
    if (delay > 0)
        co_yield Seconds(delay);
    const BattleTimeScale& time = NormalBattleSystem::Instance()->TimeScale;
    const float speed = time.Get();
    if (speed <= 0)
        co_return;
    SetFactor(timeScale);
    // Battle seconds become real ones by the speed read before slowing: 0.2 at speed 2 last 0.1.
    // That is why a speed of zero has to leave earlier.
    for (float left = duration / speed; left >= 0;)
    {
        if (!time.IsPaused())
            left -= Clock::RealDeltaTime();
        if (left >= 0)
            co_yield Frame();
    }
    SetFactor(1);
}

} // namespace App
