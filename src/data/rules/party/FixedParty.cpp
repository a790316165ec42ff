/*
 * Turns the rows of a fixed party into members, taking the character from the row's style; an id
 * below 1 gives nobody, and a row with an unknown style is left out.
 */
#include "data/rules/party/FixedParty.hpp"

#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"

namespace Shared
{

std::vector<FixedMember> GetFixedParty(int64_t fixedPartyId, const MasterdataAccessor& master)
{
    std::vector<FixedMember> members;
    if (fixedPartyId > 0)
        for (const MstQuestFixedPartyRecord& row : master.Get<MstQuestFixedPartyRecord>().Each(fixedPartyId))
            if (const auto style = master.Get<MstPlayerStyleRecord>().Get(row.StyleId))
                members.push_back({row.Position, style->CharaId, style->Id, row.WeaponId});
    return members;
}

} // namespace Shared
