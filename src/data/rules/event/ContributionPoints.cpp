/*
 * Decides which contribution points count at a moment and finds the rung or event record that
 * belongs to them. Ranking points pass through a check against the table of their own event type,
 * while mission points skip it. The filtered list is summed in ContributionRanks.cpp, and the
 * total comes back here to be placed on the ladder. Nothing is stored between calls, so the
 * caller's time decides the outcome.
 */
#include "data/rules/event/ContributionPoints.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/ranking.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

template <class T>
bool IsSettled(const MasterdataAccessor& master, const ContributionPointData& point, Time now)
{
    // The comparison is strict: at the very instant of RewardStart the points don't count yet.
    const auto table = master.Get<T>();
    return std::any_of(table.begin(), table.end(),
        [&](const T& event)
        {
            return event.Id == point.EventId && event.ContributionEventId == point.ContributionEventId
                && event.RewardStart < now;
        });
}

bool IsRankingSettled(const MasterdataAccessor& master, const ContributionPointData& point, Time now)
{
    switch (point.EventType)
    {
    case MstEventTypeEnum::Rescue: return IsSettled<MstRescueRecord>(master, point, now);
    case MstEventTypeEnum::WallDefense: return IsSettled<MstWdRecord>(master, point, now);
    case MstEventTypeEnum::Escape: return IsSettled<MstEscapeRecord>(master, point, now);
    case MstEventTypeEnum::SeasonChallenge: return IsSettled<MstSeasonChallengeRecord>(master, point, now);
    // Ranking points of any other event type never count; a new type needs its own case here.
    default: return false;
    }
}

} // namespace

List<Ref<ContributionPointData>> CalcContribution::GetEnablePoints(const MasterdataAccessor& master,
    int64_t contributionEventId, const List<Ref<ContributionPointData>>& points, Time now)
{
    using enum ContributionPointData::ContributionPointTypeEnum;
    auto counted = List<Ref<ContributionPointData>>::Empty();
    for (const auto& point : points)
        if (point->ContributionEventId == contributionEventId
            && (point->PointType == Mission || (point->PointType == Ranking && IsRankingSettled(master, *point, now))))
            counted.push_back(point);
    return counted;
}

// Finds the first rung whose border lies above the total and steps back one, which relies on the
// ladder's ascending order. With borders 0, 100 and 300, a total of 100 stops at 300 and yields
// the rung of 100. A total above every border runs to the end and yields the last rung. A negative
// total is treated as 0.
Ref<const MstContributionRankSettingRecord> GetRankSettingRecordByPoint(
    const MstContributionEventRecord* event, const MasterdataAccessor& master, int64_t point)
{
    const auto ladder = GetRankLadder(event, master);
    if (!event || ladder.empty())
        return nullptr;
    const auto above = std::find_if(ladder.begin(), ladder.end(),
        [total = std::max<int64_t>(point, 0)](const auto& rung) { return rung->NextPeriodBorder > total; });
    // Without the test for the first rung, a total below the lowest border would step back past
    // the start of the list.
    return above == ladder.begin() ? *above : *(above - 1);
}

Ref<const MstContributionRankSettingRecord> GetRankSettingRecordByRank(
    const MstContributionEventRecord* event, const MasterdataAccessor& master, MstContributionRankEnum rank)
{
    if (!event)
        return nullptr;
    return FindSingle(master.Get<MstContributionRankSettingRecord>(),
        [&](const auto& rung) { return rung.Id == event->ContributionRankSetting && rung.Rank == rank; });
}

Ref<const MstContributionEventRecord> GetPeriodPlayable(const MasterTable<MstContributionEventRecord>& table, Time time)
{
    // The end is exclusive, so an event that starts the moment another ends doesn't overlap it and
    // makes no second match.
    return FindSingle(table, [&](const auto& event) { return event.Start <= time && time < event.End; });
}

// Compares ends only, so an event that overlaps this one but ends earlier qualifies too. Rows
// without a positive id are passed over, and on equal ends the first row in the table stays.
Ref<const MstContributionEventRecord> GetPreviousEventRecord(
    const MstContributionEventRecord* event, const MasterTable<MstContributionEventRecord>& table)
{
    const MstContributionEventRecord* previous = nullptr;
    for (const auto& row : table)
        if (event && row.Id > 0 && row.End < event->End && (!previous || row.End > previous->End))
            previous = &row;
    return previous ? table.Of(*previous) : nullptr;
}

} // namespace Shared
