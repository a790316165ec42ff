/*
 * Reads single player parameters from their table, with 0 for a missing row, and derives the base
 * panel points from two of them.
 */
#include "data/rules/player/MstPlayerSystemTypeParamRecordExtensions.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "records/master/player.hpp"

namespace Shared
{

int64_t GetParamValue(const MasterTable<MstPlayerSystemTypeParamRecord>& table, MstPlayerSystemTypeEnum systemType)
{
    const auto param = GetRecord(table, systemType);
    return param ? param->ParamValue : 0;
}

int64_t GetBasePanelPoint(const MasterTable<MstPlayerSystemTypeParamRecord>& table, int32_t charaLv)
{
    const int64_t points = GetParamValue(table, MstPlayerSystemTypeEnum::InitPanelPoint);
    if (charaLv <= 1)
        return points;
    // Level 1 adds nothing. With 5 points at first and 2 a level, level 4 has 5 + 2 * 3 = 11.
    return points + GetParamValue(table, MstPlayerSystemTypeEnum::AddPanelPointByLvUp) * (charaLv - 1);
}

} // namespace Shared
