#pragma once
#include "base/Time.hpp"
#include "core/App.hpp"

#include <string>

namespace App
{

constexpr bool IsBetween(Time time, Time start, Time end) { return start <= time && time <= end; } // both ends count
std::string GetDayofweekString(Time time); // as its own clock has it

} // namespace App
