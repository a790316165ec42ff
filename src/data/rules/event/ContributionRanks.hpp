// Where the player stands in the contribution event: rank, next border, rewards to receive.
#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/master/event.hpp"

#include <optional>

namespace Shared
{

Ref<const MstContributionEventRecord> GetCurrentContributionEventRecord(const QueryContext& context = {});
Ref<const MstContributionEventRecord> GetNextContributionEventRecord(
    const MstContributionEventRecord* event, const MasterTable<MstContributionEventRecord>& table);
List<Ref<const MstContributionRankSettingRecord>> GetRankLadder( // from the lowest rung on
    const MstContributionEventRecord* event, const MasterdataAccessor& master);
int64_t GetEnableContributionPointSum(int64_t contributionEventId, const QueryContext& context = {});
// The rung that the points have reached; and that of the rank which the server has recorded in the running event.
Ref<const MstContributionRankSettingRecord> GetRank(
    const MstContributionEventRecord* event, const QueryContext& context = {});
Ref<const MstContributionRankSettingRecord> GetCurrentContributionRankSetting(const QueryContext& context = {});
Ref<const MstContributionRankSettingRecord> GetNextBorderRank(
    const MstContributionEventRecord* event, const MasterdataAccessor& master, int64_t point); // none at the top
// The lowest rank whose reward the player has reached and not received yet.
std::optional<MstContributionRankEnum> CanReceiveRankReward(
    const MstContributionEventRecord* event, const QueryContext& context = {});
// The smaller number is the higher rank, and None is the lowest.
constexpr bool IsHigher(MstContributionRankEnum a, MstContributionRankEnum b) // whether b is as high as a, or higher
{
    if (b == MstContributionRankEnum::None)
        return a == MstContributionRankEnum::None;
    return a == MstContributionRankEnum::None || a >= b;
}
constexpr bool IsRankUp(MstContributionRankEnum before, MstContributionRankEnum after) { return after < before; }

} // namespace Shared
