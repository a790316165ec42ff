#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"

#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "records/master/dungeon_drop.hpp"

namespace Shared
{

bool IsEnable(const MstDayOfWeekRecord* days, Time now)
{
    if (!days)
        return false;
    const int32_t flags[] = {
        days->Sunday, days->Monday, days->Tuesday, days->Wednesday, days->Thursday, days->Friday, days->Saturday};
    return flags[Calendar::Of(now.At(SharedAppTimeUtil::JstOffset.Ticks / TicksPerMinute)).Weekday] > 0;
}

} // namespace Shared
