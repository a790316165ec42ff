#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/Forward.hpp"

namespace Shared
{

Ref<const MstMapRecord> GetRecord(
    const MasterTable<MstMapRecord>& table, int64_t worldLayerId, MstQuestDifficultyEnum difficulty);
Ref<const MstMapRecord> GetRecord(const MasterTable<MstMapRecord>& table, const MapData* map);

// Whether battles there grow the main bond.
bool IsBattleMainBond(const MasterdataAccessor& master, int64_t worldLayerId, MstQuestDifficultyEnum difficulty);
bool IsBattleMainBond(const MstMapTypeParamRecord* type);

} // namespace Shared
