/*
 * Turns an enemy set id into the enemies that fight together and answers questions about the
 * group. The leader and the summed might both build on GetEnemyRecords, which sorts the rows of
 * the set by SubId. The boss test reads the rows directly, since their order does not matter to
 * it.
 */
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"

#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/enemy.hpp"

namespace App
{

EnemyLineUp GetEnemyRecords(const MasterdataAccessor& master, int64_t enemySetId)
{
    EnemyLineUp lineUp;
    lineUp.Rows = Sorted(master.Get<MstEnemySetRecord>().GetSet(enemySetId), &MstEnemySetRecord::SubId);
    // Each row pushes one entry, unchecked, so that Enemies[i] stays the enemy of Rows[i].
    for (const auto& row : lineUp.Rows)
        lineUp.Enemies.push_back(GetEnemyId(row, master));
    return lineUp;
}

EnemyLineUp GetEnemyRecords(const MstDungeonEventBattleRecord* eventBattle, const MasterdataAccessor& master)
{
    return eventBattle ? GetEnemyRecords(master, eventBattle->EnemySetId) : EnemyLineUp();
}

Ref<const MstEnemyRecord> GetLeaderEnemyRecord(const MasterdataAccessor& master, int64_t enemySetId)
{
    const auto enemies = GetEnemyRecords(master, enemySetId).Enemies;
    // If the enemy of the lowest SubId is missing, the result is null too; the second one does not
    // move up.
    return enemies.empty() ? nullptr : enemies.front();
}

bool IsContainBossEnemy(const MasterdataAccessor& master, int64_t enemySetId)
{
    const auto set = master.Get<MstEnemySetRecord>().Each(enemySetId);
    return std::any_of(set.begin(), set.end(), [](const auto& row) { return row.EnemyType == MstEnemyTypeEnum::Boss; });
}

int64_t GetMight(const MasterdataAccessor& master, int64_t enemySetId, int32_t level)
{
    int64_t might = 0;
    for (const auto& enemy : GetEnemyRecords(master, enemySetId).Enemies)
        might += GetMight(enemy, master, level);
    return might;
}

} // namespace App
