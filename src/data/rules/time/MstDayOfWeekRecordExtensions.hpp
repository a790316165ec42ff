#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/Forward.hpp"

namespace Shared
{

bool IsEnable(const MstDayOfWeekRecord* days, Time now); // on the weekday that players see
std::string GetDisplayName(MstDayOfWeekTypeEnum day, const QueryContext& context = {}); // "Monday"

} // namespace Shared
