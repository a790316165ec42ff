/*
 * Finds the common events and story tours that are in a given phase at the time of the context.
 * The story tour queries differ just in the pair of time fields they hand to TourIn, which returns
 * the first tour whose span holds the current time. Common events are compared here directly and
 * leave out their end, whereas a tour's end still counts.
 */
#include "data/queries/event/MstCommonEventRecordExtensions.hpp"

#include "core/time/DateTimeOffsetExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/event.hpp"
#include "records/master/story_tour.hpp"

namespace App
{

namespace
{

Ref<const MstStoryTourRecord> TourIn(
    const QueryContext& context, Time MstStoryTourRecord::* start, Time MstStoryTourRecord::* end)
{
    const Time now = context.Now();
    return context.Master.Get<MstStoryTourRecord>().Find(
        [&](const auto& tour) { return IsBetween(now, tour.*start, tour.*end); });
}

} // namespace

List<Ref<const MstCommonEventRecord>> GetOpenRecords(const QueryContext& context)
{
    const Time now = context.Now();
    // With a start of 100 and an end of 200, an event is open at 199 and closed at 200.
    return context.Master.Get<MstCommonEventRecord>().FindAll(
        [&](const auto& event) { return event.Start <= now && now < event.End; });
}

bool ExistsMission(const MstCommonEventRecord* event, const MasterdataAccessor& master)
{
    return event
        && FindBy(master.Get<MstCommonEventMissionSetRecord>(), &MstCommonEventMissionSetRecord::Id, event->Id);
}

Ref<const MstStoryTourRecord> GetOpenStoryTourRecord(const QueryContext& context)
{
    return TourIn(context, &MstStoryTourRecord::Start, &MstStoryTourRecord::End);
}

Ref<const MstStoryTourRecord> GetAcquiredPointStoryTourRecord(const QueryContext& context)
{
    return GetOpenStoryTourRecord(context);
}

Ref<const MstStoryTourRecord> GetAcquiredRewardStoryTourRecord(const QueryContext& context)
{
    return TourIn(context, &MstStoryTourRecord::Start, &MstStoryTourRecord::RewardEnd);
}

Ref<const MstStoryTourRecord> GetInfoStoryTourRecord(const QueryContext& context)
{
    // This phase ends at the very time the open one begins, so at exactly Start both queries find
    // the tour.
    return TourIn(context, &MstStoryTourRecord::InfoStart, &MstStoryTourRecord::Start);
}

} // namespace App
