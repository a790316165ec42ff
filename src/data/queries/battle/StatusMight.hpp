#pragma once
#include "data/queries/battle/Might.hpp"

namespace App
{

// What statuses are worth, of people and of gear alike: all but defence and skills, which count by whom they meet.
FixedValueInt64 CalcStatusMight(const MightValues& values);

} // namespace App
