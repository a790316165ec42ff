// What time it is on a server for tests.
#pragma once
#include "base/Time.hpp"

#include <chrono>

// Events come and go, tests stay: a noon on which a tour, the Diving Bells and a season of Seven Bells are on.
inline Shared::Time UsualDay() { return Shared::MakeTime(2026, 12, 24, 12, 0, 0, 540); }

// From the machine's clock to that moment.
inline Shared::Span OffsetTo(Shared::Time moment)
{
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    const int64_t milliseconds = std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
    return moment - (Shared::UnixEpoch + Shared::Span{milliseconds * (Shared::TicksPerSecond / 1000)});
}
