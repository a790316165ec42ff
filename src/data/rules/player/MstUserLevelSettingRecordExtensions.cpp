/*
 * Reads the user's highest level and stamina cap from the level table, where a row's Id is its
 * level.
 */
#include "data/rules/player/MstUserLevelSettingRecordExtensions.hpp"

#include "records/master/player.hpp"

namespace Shared
{

namespace
{

// Compares Ids, so the order of the rows doesn't matter; null for an empty table.
const MstUserLevelSettingRecord* LastRow(const MasterTable<MstUserLevelSettingRecord>& table)
{
    const MstUserLevelSettingRecord* last = nullptr;
    for (const auto& row : table)
        if (!last || row.Id > last->Id)
            last = &row;
    return last;
}

} // namespace

int64_t GetLevelMax(const MasterTable<MstUserLevelSettingRecord>& table)
{
    const auto* last = LastRow(table);
    return last ? last->Id : 0;
}

int64_t GetMaxMainStamina(const MasterTable<MstUserLevelSettingRecord>& table, std::optional<int32_t> userLv)
{
    if (!userLv)
        return 0;
    for (const auto& row : table)
        if (row.Id == *userLv)
            return row.StaminaMax;
    // Reached without a row for the level. Only a level above the last row takes that row's cap; a
    // gap in the table gives 0.
    const auto* last = LastRow(table);
    return last && *userLv > last->Id ? last->StaminaMax : 0;
}

} // namespace Shared
