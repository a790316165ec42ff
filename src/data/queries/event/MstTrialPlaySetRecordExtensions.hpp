// Trial plays: a few scenes with a style that the player may not have yet, for a limited time.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/gacha_names.hpp"

namespace App
{

// Those that are open and unfinished, the one that ends first at the front.
List<Ref<const MstTrialPlaySetRecord>> GetPlayableTrialPlaySetRecords(const QueryContext& context = {});
// The next step of each.
List<Ref<const MstTrialPlayRecord>> GetPlayableTrialPlayRecord(const QueryContext& context = {});
Time GetPlayableTrialPlayEarliestTime(const QueryContext& context = {}); // its end; the last of all times for none
int64_t GetDisplayStyleId(const QueryContext& context = {});
int64_t GetMaxStep(const MstTrialPlaySetRecord* trialPlay, const MasterdataAccessor& master);

} // namespace App
