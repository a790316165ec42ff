// The families of parties by their numbers.
#pragma once
#include "base/Text.hpp"
#include "records/master/player.hpp"

namespace Shared
{

// Each family is a range of the enum's values, both ends included, so a member added between two
// ends joins that family.
constexpr bool IsNormalPartyNo(MstPartyNoEnum partyNo)
{
    return MstPartyNoEnum::Normal1 <= partyNo && partyNo <= MstPartyNoEnum::Normal6;
}
constexpr bool IsWdPartyNo(MstPartyNoEnum partyNo)
{
    return MstPartyNoEnum::WdLeftteam <= partyNo && partyNo <= MstPartyNoEnum::WdRightteam;
}
constexpr bool IsSeasonChallengePartyNo(MstPartyNoEnum partyNo)
{
    return MstPartyNoEnum::SeasonChallnegeMonday <= partyNo && partyNo <= MstPartyNoEnum::SeasonChallnegeSunday;
}

// These list declared members only, in the order in which ValuesOf gives them.
List<MstPartyNoEnum> GetNormalPartyNos();
List<MstPartyNoEnum> GetWdPartyNos();
List<MstPartyNoEnum> GetSeasonChallengePartyNos();

} // namespace Shared
