/*
 * Folds the chosen speed, a scene's override, a blow's factor and the menu's pause into one clock
 * scale, each setter storing its own part and recomputing, so the parts may end in any order.
 */
#include "battle/flow/BattleTimeScale.hpp"

#include "engine/Clock.hpp"

namespace App
{

BattleTimeScale::~BattleTimeScale() { Engine::Clock::SetTimeScale(1); }

void BattleTimeScale::Reset()
{
    _speed = _hitStop = 1;
    _scene = {};
    Apply();
}

void BattleTimeScale::SetSpeed(float speed)
{
    _speed = speed;
    Apply();
}

void BattleTimeScale::SetScene(std::optional<float> speed)
{
    _scene = speed;
    Apply();
}

void BattleTimeScale::SetHitStop(float factor)
{
    _hitStop = factor;
    Apply();
}

void BattleTimeScale::SetPaused(bool isPaused)
{
    _isPaused = isPaused;
    Apply();
}

void BattleTimeScale::Apply() const { Engine::Clock::SetTimeScale(_isPaused ? 0 : Get() * _hitStop); }

} // namespace App
