// Common events and the story tour.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/event_names.hpp"
#include "records/master/story_tour_names.hpp"

namespace App
{

List<Ref<const MstCommonEventRecord>> GetOpenRecords(const QueryContext& context = {});
bool ExistsMission(const MstCommonEventRecord* event, const MasterdataAccessor& master);

// The first tour in this phase; both ends belong to it.
Ref<const MstStoryTourRecord> GetOpenStoryTourRecord(const QueryContext& context = {});
Ref<const MstStoryTourRecord> GetAcquiredPointStoryTourRecord(const QueryContext& context = {});
Ref<const MstStoryTourRecord> GetAcquiredRewardStoryTourRecord(const QueryContext& context = {});
Ref<const MstStoryTourRecord> GetInfoStoryTourRecord(const QueryContext& context = {});

} // namespace App
