#pragma once
#include "core/App.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "records/master/dungeon.hpp"

namespace App
{

// How long somebody can dash. Whoever runs empty gets their breath back first, and can't dash until then.
class DungeonStaminaData
{
public:
    void Setup(const MstDungeonPlayerParamRecord& params); // what bonuses have added stays
    void Update(bool consume, float deltaTime);

    void ConsumeGauge(FixedValueInt64 amount);
    void RecoverGauge(FixedValueInt64 amount);
    void AddStaminaMax(FixedValueInt64 amount); // fills up by all that was ever added
    void SetStaminaDecreaseRate(FixedValueInt64 rate) { _staminaDecreaseRate = rate; }

    bool IsStaminaMax() const { return _cur >= _max + _add; }
    bool IsStaminaValid() const { return !_coolOn && _cur > 0; } // for a dash
    float GetCurrentGauge() const; // in bars: above 1 with a bonus

private:
    void StartCoolDown();
    void Cap() { _cur = std::min(_cur, _max + _add); }

    FixedValueInt64 _max, _cur, _add;
    FixedValueInt64 _recoveryRate, _consumeRate; // a second
    FixedValueInt64 _staminaDecreaseRate = 1;
    float _curCoolSec = 0, _coolSec = 0;
    bool _coolOn = false;
};

} // namespace App
