#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/IRand.hpp"
#include "records/user/gear_names.hpp"

namespace Shared
{

// No two pieces of Salvage are alike: how many of its abilities a new one has and how strong they are, and whether it
// is called something for it.
void DrawAbilitiesAndCrown(WeaponData& weapon, const MasterdataAccessor& master, IRand& rand);

} // namespace Shared
