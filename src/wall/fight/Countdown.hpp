#pragma once
#include "base/Format.hpp"
#include "core/time/TimeUtil.hpp"

#include <algorithm>

namespace App
{

// What is left until then, in hours, minutes and seconds: "125:00:00".
inline std::string GetCountdown(Time end)
{
    const int64_t seconds = std::max<int64_t>((end - TimeUtil::ServerTime()).Ticks, 0) / TicksPerSecond;
    return Format("{0:D2}:{1:D2}:{2:D2}", {seconds / 3600, seconds / 60 % 60, seconds % 60});
}

} // namespace App
