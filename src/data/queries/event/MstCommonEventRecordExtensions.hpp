// Common events with their missions, and the story tour.
#pragma once
#include "data/queries/QueryContext.hpp"
#include "records/Forward.hpp"

#include <utility>

namespace App
{

List<Ref<const MstCommonEventRecord>> GetOpenRecords(const QueryContext& context = {});
bool ExistsMission(const MstCommonEventRecord* event, const MasterdataAccessor& master);
Ref<const MstCommonEventMissionSetRecord> GetMissionSetRecord(
    const MasterTable<MstCommonEventMissionSetRecord>& table, int64_t eventId, int64_t missionId, int64_t subId);
std::pair<Ref<const MstCommonEventMissionSetRecord>, Ref<const MstCommonEventMissionRecord>> GetMissionTuple(
    const MasterdataAccessor& master, int64_t eventId, int64_t missionId, int64_t subId);
List<Ref<const MstRewardRecord>> GetRewardRecords(
    const MstCommonEventMissionSetRecord* step, const MasterdataAccessor& master);

// The first tour in this phase; both ends belong to it.
Ref<const MstStoryTourRecord> GetOpenStoryTourRecord(const QueryContext& context = {});
Ref<const MstStoryTourRecord> GetAcquiredPointStoryTourRecord(const QueryContext& context = {});
Ref<const MstStoryTourRecord> GetAcquiredRewardStoryTourRecord(const QueryContext& context = {});
Ref<const MstStoryTourRecord> GetInfoStoryTourRecord(const QueryContext& context = {});

} // namespace App
