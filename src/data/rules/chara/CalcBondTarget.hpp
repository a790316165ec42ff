#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/user/rules.hpp"

namespace Shared::CalcBondTarget
{

// What the marked moments of the stories that were played add to the bonds. The player's records stay as they are.
CalcBond::Result Calc(const MasterdataAccessor& master, const Setting& setting);

} // namespace Shared::CalcBondTarget
