#pragma once
#include "kit/events/StoryTourPointResult.hpp"

namespace App
{

// Somebody who earns more in an event: a coat or a Glim.
struct SlayerUnit
{
    Ref<PlayerStyleData> StyleData;
    Ref<SpiritData> SpiritData;
};

// Six at most, in any order; those who played come before those of the other parties.
std::vector<SlayerUnit> GetSlayerUnitList(const StoryTourPointResult::Setting& setting);

} // namespace App
