/*
 * Lookups that lead from a layer or a player's map record to its master row, and from there to the
 * kind of bond.
 */
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"
#include "records/master/map_names.hpp"
#include "records/user/progress_names.hpp"

namespace Shared
{

Ref<const MstMapRecord> GetRecord(
    const MasterTable<MstMapRecord>& table, int64_t worldLayerId, MstQuestDifficultyEnum difficulty);
// Null for a null `map`, so a missing player record can be passed on untested.
Ref<const MstMapRecord> GetRecord(const MasterTable<MstMapRecord>& table, const MapData* map);

// Whether battles there grow the main bond.
bool IsBattleMainBond(const MasterdataAccessor& master, int64_t worldLayerId, MstQuestDifficultyEnum difficulty);
bool IsBattleMainBond(const MstMapTypeParamRecord* type);

} // namespace Shared
