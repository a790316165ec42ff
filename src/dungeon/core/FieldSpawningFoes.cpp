#include "dungeon/core/FieldSpawning.hpp"

#include "dungeon/foes/DungeonEnemySpawn.hpp"

namespace App
{

void FieldSpawning::AddEnemySpawn(DungeonEnemySpawn* spawn)
{
    if (spawn)
        EnemySpawns.insert_or_assign(spawn->SymbolNo, spawn);
}

void FieldSpawning::SpawnEnemy(
    bool, int32_t, SceneObject*, const std::map<int32_t, DungeonEnemySetData>&, const std::vector<int64_t>&)
{
} // to come
void FieldSpawning::ChangeEnemyModel(
    int64_t, DungeonEnemySpawn*, DungeonEnemySetData&, DungeonEnemyActor*, bool, int32_t)
{
} // to come
DungeonEnemyActor* FieldSpawning::GetEnemyActor(int64_t) const { return {}; } // to come
void FieldSpawning::ClearEnemyEntity(int64_t, bool) {} // to come

} // namespace App
