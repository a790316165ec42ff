#pragma once
#include "base/Time.hpp"
#include "core/App.hpp"

// The server's clock decides about every date. The client keeps how far its own one is off.
namespace App::TimeUtil
{

inline Span ServerTimeDiff; // the server's clock minus the device's, as of the last answer

Time LocalTime(); // the device's clock, in UTC
Time ServerTime(); // in UTC
void SetServerTime(Time serverTime);

Time GetLocalServerTime(Time serverTime); // what the device shows when the server's clock reads that time
Time FromUnixTime(int64_t seconds); // on the device's clock
int64_t ToUnixTime(Time time);

} // namespace App::TimeUtil
