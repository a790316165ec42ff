// The two dates that stand for "no limit" at the ends of a period.
#pragma once
#include "base/Time.hpp"

namespace Shared::DateTimeDef
{

constexpr Time PelDateTimeMin{730'119 * TicksPerDay, 9 * 60}; // 2000-01-01 00:00 +09:00
constexpr Time PelDateTimeMax{766'644 * TicksPerDay, 9 * 60}; // 2100-01-01 00:00 +09:00

constexpr bool IsInfinity(Time time) { return time <= PelDateTimeMin || time >= PelDateTimeMax; }
constexpr bool IsWithinPeriod(Time now, Time start, Time end) // the end no longer belongs to it
{
    return (IsInfinity(start) && IsInfinity(end)) || (start <= now && now < end);
}

} // namespace Shared::DateTimeDef
