#pragma once
#include "data/master/MasterTable.hpp"
#include "records/master/keyword_names.hpp"

namespace Shared
{

// What the last `addedCount` of `count` lost words add to the highest level of characters.
int32_t AddMaxLevel(const MasterTable<MstKeywordCharaLvRecord>& table, int32_t count, int32_t addedCount);

} // namespace Shared
