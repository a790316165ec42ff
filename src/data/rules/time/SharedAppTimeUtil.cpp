/*
 * Does the arithmetic of game days and deadlines on ticks, 02:00 UTC being where a game day turns.
 */
#include "data/rules/time/SharedAppTimeUtil.hpp"

namespace Shared
{

bool SharedAppTimeUtil::IsBetween(std::optional<Time> ts, std::optional<Time> stTs, std::optional<Time> edTs)
{
    return ts && stTs && edTs && *stTs <= *ts && *ts <= *edTs;
}

bool SharedAppTimeUtil::IsTodayOrigin(Time srcDateTimeOffset, Time distDateTimeOffset, Span origin)
{
    const int64_t src = srcDateTimeOffset.UtcTicks();
    const int64_t dist = distDateTimeOffset.UtcTicks();
    if (src == dist)
        return true;
    // Division rounds towards zero, so a negative difference would share day 0 with the first real
    // day.
    if (src < origin.Ticks || dist < origin.Ticks)
        return false; // no game day before the calendar begins
    return (src - origin.Ticks) / TicksPerDay == (dist - origin.Ticks) / TicksPerDay;
}

Time SharedAppTimeUtil::GetNextReloginTime(Time time)
{
    const int64_t utc = time.UtcTicks();
    // The turn on the same UTC date: 01:00 leads to 02:00 that day, but 02:00 itself to the next
    // day's.
    const Time start{utc - utc % TicksPerDay + DateOrigin.Ticks};
    return time >= start ? start + Span{TicksPerDay} : start;
}

Time SharedAppTimeUtil::GetAccountDeleteTime(Span offset) const
{
    const Time today = Now.At(int16_t(offset.Ticks / TicksPerMinute));
    return today - Span{today.Ticks % TicksPerDay} + Span{15 * TicksPerDay};
}

} // namespace Shared
