#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/user/rules.hpp"

namespace Shared::CalcCampDrama
{

// Who sits where at the camp, and the unread stories of the layer, or of the first one, that can be played there: a
// character's with that character, the layer's with the hero. Empty for a camp without a layer.
Result Calc(const MasterdataAccessor& master, const Setting& setting);

} // namespace Shared::CalcCampDrama
