#pragma once
#include "base/Time.hpp"

#include <optional>

namespace Shared
{

// What the rules ask of a moment, usually the server's present one. No rule reads a clock.
class SharedAppTimeUtil
{
public:
    static constexpr Span DateOrigin{2 * TicksPerHour}; // the game day starts at 02:00 UTC
    static constexpr Span JstOffset{9 * TicksPerHour}; // of the dates that players see

    explicit SharedAppTimeUtil(Time now) : Now(now) {}

    const Time Now;

    // Both ends belong to the period. A missing bound is no open end: that is DateTimeDef::PelDateTimeMax.
    static bool IsBetween(std::optional<Time> ts, std::optional<Time> stTs, std::optional<Time> edTs);
    bool IsBetweenNow(std::optional<Time> stTs, std::optional<Time> edTs) const { return IsBetween(Now, stTs, edTs); }

    // Whether two moments fall on the same game day.
    static bool IsTodayOrigin(Time srcDateTimeOffset, Time distDateTimeOffset, Span origin = DateOrigin);
    bool IsTodayOrigin(Time time) const { return IsTodayOrigin(time, Now); }

    // The first start of a game day after the given moment.
    static Time GetNextReloginTime(Time time);
    bool IsNeedRelogin(Time lastLoginTime) const { return GetNextReloginTime(lastLoginTime) < Now; }

    // Midnight in 15 days, on a clock that is `offset` ahead of UTC.
    Time GetAccountDeleteTime(Span offset = JstOffset) const;
};

} // namespace Shared
