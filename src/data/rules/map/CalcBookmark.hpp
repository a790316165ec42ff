// Bookmarks replay a layer of the main story: the first one opens its Another map, the second its Sin quests.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/user/rules.hpp"
#include "records/user/user_data_names.hpp"

namespace Shared::CalcBookmark
{

Setting CreateSetting(const UserData& user, Time now);
// What a bookmark, or a change of destiny, can do in this layer now. None for a layer that is no finished part of the
// main story.
Ref<CalcResult> CalcBookmarkCheck(const MasterdataAccessor& master, int64_t worldLayerId, const Setting& setting);

} // namespace Shared::CalcBookmark
