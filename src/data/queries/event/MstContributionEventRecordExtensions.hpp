// What the ranks of the contribution event are called, and who comments on it.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/event_names.hpp"

#include <string>

namespace App
{

Ref<const MstContributionRankParamRecord> GetParamRecord(
    MstContributionRankEnum rank, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetDisplayName(
    MstContributionRankEnum rank, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetRankTitleName(
    MstContributionRankEnum rank, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetContributionRankUserNameColorContainerName(MstContributionRankEnum rank);
Ref<const MstContributionNavigateRecord> GetNavigator(
    int64_t eventId, int64_t styleId, const MasterdataAccessor& master = MasterdataAccessor::Instance()); // may be null

} // namespace App
