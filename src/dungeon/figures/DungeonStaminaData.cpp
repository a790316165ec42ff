/*
 * Keeps a stamina value that drains or recovers with each Update. Hitting zero starts a cooldown
 * that blocks dashing and refills the bar over its own time, whatever the caller asks to consume.
 */
#include "dungeon/figures/DungeonStaminaData.hpp"

namespace App
{

void DungeonStaminaData::Setup(const MstDungeonPlayerParamRecord& params)
{
    _max = _cur = FixedValueInt64::OfHundredths(params.MaxStamina);
    _recoveryRate = FixedValueInt64::OfHundredths(params.StaminaRecoveryRate);
    _consumeRate = FixedValueInt64::OfHundredths(params.StaminaConsumeRate);
    _staminaDecreaseRate = 1;
    _coolSec = params.StaminaCoolSec;
    _curCoolSec = 0;
    _coolOn = false;
}

void DungeonStaminaData::Update(bool consume, float deltaTime)
{
    const FixedValueInt64 seconds = deltaTime;
    if (!_coolOn)
        _cur = consume ? _cur - _consumeRate * _staminaDecreaseRate * seconds : _cur + _recoveryRate * seconds;
    if (_cur <= 0)
        StartCoolDown();
    Cap();
    if (_curCoolSec >= 0)
    {
        _curCoolSec -= deltaTime;
        // With a maximum of 100 and 4 seconds of cooldown, this adds 25 a second.
        _cur = _cur + _max / FixedValueInt64(_coolSec) * seconds;
    }
    else if (std::exchange(_coolOn, false))
        _cur = std::max(_cur, _max);
}

void DungeonStaminaData::StartCoolDown()
{
    _cur = 0;
    // Hitting zero again during a cooldown doesn't restart the timer.
    if (!std::exchange(_coolOn, true))
        _curCoolSec = _coolSec;
}

void DungeonStaminaData::ConsumeGauge(FixedValueInt64 amount)
{
    _cur = _cur - amount;
    // Landing on exactly 0 starts nothing yet; the next Update decides after its own change.
    if (_cur < 0)
        StartCoolDown();
}

// Doesn't cut a running cooldown short.
void DungeonStaminaData::RecoverGauge(FixedValueInt64 amount)
{
    _cur = _cur + amount;
    Cap();
}

void DungeonStaminaData::AddStaminaMax(FixedValueInt64 amount)
{
    _add = _add + amount;
    RecoverGauge(_add);
}

float DungeonStaminaData::GetCurrentGauge() const { return _max > 0 ? _cur.ToSingle() / _max.ToSingle() : 0; }

} // namespace App
