/*
 * Looks up names for contribution ranks and the navigator who comments on an event. The two name
 * getters share GetParamRecord and read different fields of its row. The navigator is reached in
 * two steps, from the event to its Navigate set and from there to the row of the wanted style.
 */
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/event.hpp"

namespace App
{

Ref<const MstContributionRankParamRecord> GetParamRecord(MstContributionRankEnum rank, const MasterdataAccessor& master)
{
    return FindSingle(
        master.Get<MstContributionRankParamRecord>(), [rank](const auto& row) { return row.Rank == rank; });
}

std::string GetDisplayName(MstContributionRankEnum rank, const MasterdataAccessor& master)
{
    return FieldOf(GetParamRecord(rank, master), &MstContributionRankParamRecord::DisplayName);
}

std::string GetRankTitleName(MstContributionRankEnum rank, const MasterdataAccessor& master)
{
    return FieldOf(GetParamRecord(rank, master), &MstContributionRankParamRecord::RankTitleName);
}

std::string GetContributionRankUserNameColorContainerName(MstContributionRankEnum rank)
{
    switch (rank)
    {
    case MstContributionRankEnum::SSPRank: return "SSP";
    case MstContributionRankEnum::SSRank: return "SS";
    // Only the two ranks above have a name here; callers must expect an empty one for the rest.
    default: return "";
    }
}

Ref<const MstContributionNavigateRecord> GetNavigator(
    int64_t eventId, int64_t styleId, const MasterdataAccessor& master)
{
    // An unknown event and a style without a row in the set both end in null. Of several rows for
    // one style the first is taken.
    if (const auto event = master.Get<MstContributionEventRecord>().Get(eventId))
        for (const auto& guide : master.Get<MstContributionNavigateRecord>().GetSet(event->Navigate))
            if (guide->StyleId == styleId)
                return guide;
    return nullptr;
}

} // namespace App
