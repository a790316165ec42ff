#pragma once
#include "base/Time.hpp"
#include "records/Forward.hpp"

namespace Shared
{

bool IsEnable(const MstDayOfWeekRecord* days, Time now); // on the weekday that players see

} // namespace Shared
