#pragma once
#include "hub/battle/EnemySetData.hpp"
#include "records/master/dungeon.hpp"

#include <map>

namespace App
{

// A foe of the map, and who fights with it.
struct DungeonEnemySetData
{
    Ref<const MstDungeonEnemyRecord> DungeonEnemyRecord;
    App::EnemySetData EnemySetData;
};

// Everybody whom a run can fight.
struct DungeonEnemyInfo
{
    std::map<int32_t, DungeonEnemySetData> SymbolEnemySets; // by their number on the map
    std::map<int64_t, EnemySetData> EventEnemySets; // by the battle's id

    void Clear() { *this = {}; }
    size_t GetSymbolCount() const { return SymbolEnemySets.size(); }
};

} // namespace App
