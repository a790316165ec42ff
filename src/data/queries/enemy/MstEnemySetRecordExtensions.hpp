// Enemies that fight together.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/enemy_names.hpp"

namespace App
{

// In the order of their line-up, the leader first; none for an enemy that is missing.
struct EnemyLineUp
{
    List<Ref<const MstEnemySetRecord>> Rows = List<Ref<const MstEnemySetRecord>>::Empty();
    List<Ref<const MstEnemyRecord>> Enemies = List<Ref<const MstEnemyRecord>>::Empty();
};
EnemyLineUp GetEnemyRecords(const MasterdataAccessor& master, int64_t enemySetId);
EnemyLineUp GetEnemyRecords(const MstDungeonEventBattleRecord* eventBattle, const MasterdataAccessor& master);

Ref<const MstEnemyRecord> GetLeaderEnemyRecord(const MasterdataAccessor& master, int64_t enemySetId);
bool IsContainBossEnemy(const MasterdataAccessor& master, int64_t enemySetId);
int64_t GetMight(const MasterdataAccessor& master, int64_t enemySetId, int32_t level); // of all together

} // namespace App
