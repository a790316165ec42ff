#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/Forward.hpp"

namespace Shared::CalcMapOpen
{

// The story maps that the player doesn't have yet and that open now, in the order of their table.
List<Ref<const MstMapRecord>> CalcMapOpenExec(const MasterdataAccessor& master, const UserData& user, Time now);

} // namespace Shared::CalcMapOpen
