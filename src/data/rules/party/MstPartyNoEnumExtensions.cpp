/*
 * Builds the list of a party family by running its range test over the members of the enum, so
 * that the tests in the header alone decide what belongs to it; without a match the list is empty.
 */
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"

namespace Shared
{

namespace
{

List<MstPartyNoEnum> PartyNosOf(bool (*isOfFamily)(MstPartyNoEnum))
{
    List<MstPartyNoEnum> partyNos = List<MstPartyNoEnum>::Empty();
    for (const EnumMember& member : ValuesOf<MstPartyNoEnum>())
        if (isOfFamily(MstPartyNoEnum(member.Value)))
            partyNos.push_back(MstPartyNoEnum(member.Value));
    return partyNos;
}

} // namespace

List<MstPartyNoEnum> GetNormalPartyNos() { return PartyNosOf(IsNormalPartyNo); }
List<MstPartyNoEnum> GetWdPartyNos() { return PartyNosOf(IsWdPartyNo); }
List<MstPartyNoEnum> GetSeasonChallengePartyNos() { return PartyNosOf(IsSeasonChallengePartyNo); }

} // namespace Shared
