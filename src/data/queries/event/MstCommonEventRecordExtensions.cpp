#include "data/queries/event/MstCommonEventRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/mission.hpp"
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
        [&](const auto& tour) { return tour.*start <= now && now <= tour.*end; });
}

} // namespace

List<Ref<const MstCommonEventRecord>> GetOpenRecords(const QueryContext& context)
{
    const Time now = context.Now();
    return context.Master.Get<MstCommonEventRecord>().FindAll(
        [&](const auto& event) { return event.Start <= now && now < event.End; });
}

bool ExistsMission(const MstCommonEventRecord* event, const MasterdataAccessor& master)
{
    return event
        && FindBy(master.Get<MstCommonEventMissionSetRecord>(), &MstCommonEventMissionSetRecord::Id, event->Id);
}

Ref<const MstCommonEventMissionSetRecord> GetMissionSetRecord(
    const MasterTable<MstCommonEventMissionSetRecord>& table, int64_t eventId, int64_t missionId, int64_t subId)
{
    return table.Find(
        [&](const auto& row) { return row.Id == eventId && row.MissionId == missionId && row.SubId == subId; });
}

std::pair<Ref<const MstCommonEventMissionSetRecord>, Ref<const MstCommonEventMissionRecord>> GetMissionTuple(
    const MasterdataAccessor& master, int64_t eventId, int64_t missionId, int64_t subId)
{
    return {GetMissionSetRecord(master.Get<MstCommonEventMissionSetRecord>(), eventId, missionId, subId),
        master.Get<MstCommonEventMissionRecord>().Get(missionId)};
}

List<Ref<const MstRewardRecord>> GetRewardRecords(
    const MstCommonEventMissionSetRecord* step, const MasterdataAccessor& master)
{
    auto rewards = List<Ref<const MstRewardRecord>>::Empty();
    if (step)
        for (const auto& row : master.Get<MstMissionRewardSetRecord>().Each(step->RewardSet))
            if (auto reward = master.Get<MstRewardRecord>().Get(row.RewardId))
                rewards.push_back(std::move(reward));
    return rewards;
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
    return TourIn(context, &MstStoryTourRecord::InfoStart, &MstStoryTourRecord::Start);
}

} // namespace App
