// What the ranks of the contribution event are called.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/Forward.hpp"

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

} // namespace App
