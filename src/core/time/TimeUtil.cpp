/*
 * Derives the server's time from the device's UTC clock and one stored difference, which
 * SetServerTime renews.
 */
#include "core/time/TimeUtil.hpp"

#include "engine/Clock.hpp"

namespace App::TimeUtil
{

Time LocalTime() { return Clock::UtcNow(); }
Time ServerTime() { return LocalTime() + ServerTimeDiff; }
void SetServerTime(Time serverTime) { ServerTimeDiff = serverTime - LocalTime(); }

// With the server 5 minutes ahead, its 12:00 is 11:55 UTC on the device, which is then converted
// to local time.
Time GetLocalServerTime(Time serverTime) { return Clock::ToLocal(serverTime - ServerTimeDiff); }
Time FromUnixTime(int64_t seconds) { return Clock::ToLocal(UnixEpoch + Span{seconds * TicksPerSecond}); }
int64_t ToUnixTime(Time time) { return (time - UnixEpoch).Ticks / TicksPerSecond; }

} // namespace App::TimeUtil
