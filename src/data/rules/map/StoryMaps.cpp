/*
 * Finds the master row of a map, either by layer and difficulty or from the player's own record,
 * and follows a map's type to the bond that its battles grow.
 */
#include "data/rules/map/StoryMaps.hpp"

#include "data/rules/common/Find.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"

namespace Shared
{

Ref<const MstMapRecord> GetRecord(
    const MasterTable<MstMapRecord>& table, int64_t worldLayerId, MstQuestDifficultyEnum difficulty)
{
    return table.Find([&](const MstMapRecord& row)
        { return row.WorldLayerId == worldLayerId && row.QuestDifficultyType == difficulty; });
}

Ref<const MstMapRecord> GetRecord(const MasterTable<MstMapRecord>& table, const MapData* map)
{
    if (!map)
        return nullptr;
    // The id alone isn't enough: the row must also have the difficulty that the player's record
    // names.
    return table.Find(
        [&](const MstMapRecord& row) { return row.Id == map->MapId && row.QuestDifficultyType == map->Difficulty; });
}

bool IsBattleMainBond(const MasterdataAccessor& master, int64_t worldLayerId, MstQuestDifficultyEnum difficulty)
{
    const auto map = GetRecord(master.Get<MstMapRecord>(), worldLayerId, difficulty);
    // Goes from the map to the parameters of its type. A layer without such a map gives false, and
    // the overload below does the same for a type without parameters.
    return map
        && IsBattleMainBond(FindBy(master.Get<MstMapTypeParamRecord>(), &MstMapTypeParamRecord::MapType, map->MapType));
}

bool IsBattleMainBond(const MstMapTypeParamRecord* type)
{
    return type && type->BattleBondType == MstBondTypeEnum::Main;
}

} // namespace Shared
