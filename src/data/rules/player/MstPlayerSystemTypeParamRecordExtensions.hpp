/*
 * Gives player parameters and the panel points that follow from a character's level.
 */
#pragma once
#include "data/master/MasterTable.hpp"
#include "records/master/player_names.hpp"

namespace Shared
{

// 0 for a missing row.
int64_t GetParamValue(const MasterTable<MstPlayerSystemTypeParamRecord>& table, MstPlayerSystemTypeEnum systemType);
int64_t GetBasePanelPoint(const MasterTable<MstPlayerSystemTypeParamRecord>& table, int32_t charaLv);

} // namespace Shared
