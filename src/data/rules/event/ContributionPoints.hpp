// The contribution event: points from missions and from the rankings of other events lead up a ladder of ranks.
#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/event_names.hpp"
#include "records/user/ranking_names.hpp"

namespace Shared
{

namespace CalcContribution
{

// The points that count now: those of missions at once, those of a ranking from the day of its rewards on.
List<Ref<ContributionPointData>> GetEnablePoints(const MasterdataAccessor& master, int64_t contributionEventId,
    const List<Ref<ContributionPointData>>& points, Time now);

} // namespace CalcContribution

// The rung that a total reaches, the lowest at least; and that of a rank.
Ref<const MstContributionRankSettingRecord> GetRankSettingRecordByPoint(
    const MstContributionEventRecord* event, const MasterdataAccessor& master, int64_t point);
Ref<const MstContributionRankSettingRecord> GetRankSettingRecordByRank(
    const MstContributionEventRecord* event, const MasterdataAccessor& master, MstContributionRankEnum rank);

// The one that runs; two at once throw.
Ref<const MstContributionEventRecord> GetPeriodPlayable(
    const MasterTable<MstContributionEventRecord>& table, Time time);
// The one that ended last before this one.
Ref<const MstContributionEventRecord> GetPreviousEventRecord(
    const MstContributionEventRecord* event, const MasterTable<MstContributionEventRecord>& table);

} // namespace Shared
