#pragma once
#include "data/queries/battle/Might.hpp"

namespace App
{

// What a piece of gear gives by itself, and what that is worth.
struct GearMight : MightValues
{
    GearMight() : MightValues{.BattlePoint = 3, .CriticalDamage = 15'000, .Critical = 300} {}

    int64_t AttributionRate = WholeRate, LayerRate = WholeRate; // of the attack

    static bool IsStatusUp(const MstAbilityElementRecord& element);
    void Add(const MstAbilityElementRecord& element); // others don't count
    FixedValueInt64 Get() const;
};

} // namespace App
