#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/master/dungeon_drop_names.hpp"
#include "records/master/season_challenge_names.hpp"

namespace Shared
{

MstDayOfWeekTypeEnum GetDayOfWeek(Time now); // that players see: the next one begins at midnight in Japan
bool IsEnable(const MstDayOfWeekRecord* days, Time now); // on that day
std::string GetDisplayName(MstDayOfWeekTypeEnum day, const QueryContext& context = {}); // "Monday"

} // namespace Shared
