#pragma once
#include "core/App.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "records/Forward.hpp"

namespace App
{

// What a piece of gear gives by itself, and what that is worth.
struct GearMight
{
    int64_t Attack = 0;
    int64_t AttributionRate = 10'000, LayerRate = 10'000; // of the attack, per ten thousand
    int64_t MaxHp = 0, Defense = 0, Agility = 0, Move = 0, Accuracy = 0, Evasion = 0, OverDrivePower = 0;
    int64_t BattlePoint = 3;
    int64_t Critical = 300, CriticalDamage = 15'000; // per ten thousand

    static bool IsStatusUp(const MstAbilityElementRecord& element);
    void Add(const MstAbilityElementRecord& element); // others don't count
    FixedValueInt64 Get() const;
};

} // namespace App
