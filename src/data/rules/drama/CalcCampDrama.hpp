#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/user/rules.hpp"

namespace Shared::CalcCampDrama
{

// Nobody gets back to the first town: what was left untold there waits by any later fire.
bool IsToldAt(int64_t campLayerId, int64_t storyLayerId, const MasterdataAccessor& master);

// Who sits where at the camp, and the unread stories that can be played there: a character's with that character, the
// layer's with the hero. Empty for a camp without a layer.
Result Calc(const MasterdataAccessor& master, const Setting& setting);

} // namespace Shared::CalcCampDrama
