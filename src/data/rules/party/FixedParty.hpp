#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"

#include <vector>

namespace Shared
{

struct FixedMember
{
    MstPartyUnitPositionEnum Position;
    int64_t CharaId, StyleId, WeaponId;
};
// Whom a quest sends in place of the player's party; nobody for one that sends none.
std::vector<FixedMember> GetFixedParty(int64_t fixedPartyId, const MasterdataAccessor& master);

} // namespace Shared
