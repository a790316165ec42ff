/*
 * Works out the player's standing in a contribution event, from the points up to the reward that
 * can be claimed. The rank comes from two sources: GetRank derives it from the points that count
 * now, while GetCurrentContributionRankSetting looks up the one stored in the user data.
 * CanReceiveRankReward compares the derived rank with the last rank rewarded. Both it and
 * GetNextBorderRank walk the ladder from the bottom, so its order matters to them.
 */
#include "data/rules/event/ContributionRanks.hpp"

#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/user/ranking.hpp"

#include <algorithm>

namespace Shared
{

List<Ref<const MstContributionRankSettingRecord>> GetRankLadder(
    const MstContributionEventRecord* event, const MasterdataAccessor& master)
{
    // Ascending borders are a precondition of the searches here and in
    // GetRankSettingRecordByPoint.
    return Sorted(master.Get<MstContributionRankSettingRecord>().GetSet(
                      FieldOf(event, &MstContributionEventRecord::ContributionRankSetting)),
        &MstContributionRankSettingRecord::NextPeriodBorder);
}

Ref<const MstContributionEventRecord> GetCurrentContributionEventRecord(const QueryContext& context)
{
    return GetPeriodPlayable(context.Master.Get<MstContributionEventRecord>(), context.Now());
}

// Takes the earliest start that is strictly later than this event's, so the event itself and
// others starting with it are left out.
Ref<const MstContributionEventRecord> GetNextContributionEventRecord(
    const MstContributionEventRecord* event, const MasterTable<MstContributionEventRecord>& table)
{
    const MstContributionEventRecord* next = nullptr;
    for (const auto& row : table)
        if (event && row.Id > 0 && row.Start > event->Start && (!next || row.Start < next->Start))
            next = &row;
    return next ? table.Of(*next) : nullptr;
}

int64_t GetEnableContributionPointSum(int64_t contributionEventId, const QueryContext& context)
{
    int64_t sum = 0;
    // Without a user the sum stays 0, which GetRank then places on the ladder like any other
    // total.
    if (const UserData* user = context.User())
        for (const auto& point : CalcContribution::GetEnablePoints(
                 context, contributionEventId, user->ContributionPointDatas, context.Now()))
            sum += point->Point;
    return sum;
}

Ref<const MstContributionRankSettingRecord> GetRank(
    const MstContributionEventRecord* event, const QueryContext& context)
{
    if (!event)
        return nullptr;
    return GetRankSettingRecordByPoint(event, context, GetEnableContributionPointSum(event->Id, context));
}

Ref<const MstContributionRankSettingRecord> GetCurrentContributionRankSetting(const QueryContext& context)
{
    const auto event = GetCurrentContributionEventRecord(context);
    if (!event)
        return nullptr;
    const auto standing = GetContributionData(context.User(), event->Id);
    return GetRankSettingRecordByRank(event, context, FieldOf(standing, &ContributionData::Rank));
}

Ref<const MstContributionRankSettingRecord> GetNextBorderRank(
    const MstContributionEventRecord* event, const MasterdataAccessor& master, int64_t point)
{
    const auto current = GetRankSettingRecordByPoint(event, master, point);
    const auto ladder = GetRankLadder(event, master);
    // Matches by rank instead of by record. With borders 0, 100 and 300, 120 points stand on the
    // rung of 100, and the rung of 300 is returned.
    const auto rung = std::find_if(
        ladder.begin(), ladder.end(), [&](const auto& row) { return current && row->Rank == current->Rank; });
    // The first test must come before the second, as the end can't be advanced. It also covers a
    // missing current rung.
    return rung == ladder.end() || rung + 1 == ladder.end() ? nullptr : *(rung + 1);
}

std::optional<MstContributionRankEnum> CanReceiveRankReward(
    const MstContributionEventRecord* event, const QueryContext& context)
{
    // A null event gives no rank here, which is why event can be dereferenced below.
    const auto current = GetRank(event, context);
    if (!current || current->Rank == MstContributionRankEnum::None)
        return std::nullopt;
    const auto standing = GetContributionData(context.User(), event->Id);
    const MstContributionRankEnum received = FieldOf(standing, &ContributionData::ReceivedRewardRank);
    // The rung must lie above the rank already rewarded and not above the current one. With rank 5
    // received and rank 3 reached, rung 5 fails the first test and rung 4 is returned, if it has a
    // reward set. A rung of None is never offered, since IsHigher holds for it against any
    // received rank.
    for (const auto& rung : GetRankLadder(event, context))
        if (rung->RankRewardSetId >= 1 && !IsHigher(rung->Rank, received) && IsHigher(rung->Rank, current->Rank))
            return rung->Rank;
    return std::nullopt;
}

} // namespace Shared
