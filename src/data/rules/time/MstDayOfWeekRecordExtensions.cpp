/*
 * Finds the weekday of a moment on Japan's clock, and uses it to pick one of the seven flags of a
 * row.
 */
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"

#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"

namespace Shared
{

MstDayOfWeekTypeEnum GetDayOfWeek(Time now)
{
    // At takes minutes, so 9 hours become 540. Sunday 15:00 UTC is already Monday here.
    return MstDayOfWeekTypeEnum(
        Calendar::Of(now.At(int16_t(SharedAppTimeUtil::JstOffset.Ticks / TicksPerMinute))).Weekday);
}

bool IsEnable(const MstDayOfWeekRecord* days, Time now)
{
    if (!days)
        return false;
    // The order must follow the enum, whose value is the index.
    const int32_t flags[] = {
        days->Sunday, days->Monday, days->Tuesday, days->Wednesday, days->Thursday, days->Friday, days->Saturday};
    return flags[size_t(GetDayOfWeek(now))] > 0;
}

std::string GetDisplayName(MstDayOfWeekTypeEnum day, const QueryContext& context)
{
    if (day < MstDayOfWeekTypeEnum::SUNDAY || day > MstDayOfWeekTypeEnum::SATURDAY)
        return "";
    // Needs the seven messages to have consecutive ids, Sunday's first.
    return context.Message(MstMessageTypeEnum(int(MstMessageTypeEnum::SundayFull) + int(day)));
}

} // namespace Shared
