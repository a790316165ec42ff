#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/map_names.hpp"
#include "records/user/user_data_names.hpp"

namespace Shared::CalcMapOpen
{

// The story maps that the player doesn't have yet and that open now, in the order of their table.
List<Ref<const MstMapRecord>> CalcMapOpenExec(const MasterdataAccessor& master, const UserData& user, Time now);

// Whether a place is open as soon as its map is: one that is there for a while only in its time.
bool OpensWithMap(const MstMapPlaceRecord& place, const MasterdataAccessor& master, const UserData& user, Time now);

} // namespace Shared::CalcMapOpen
