#include "dungeon/core/FieldSpawning.hpp"

#include "dungeon/foes/DungeonEnemySpawn.hpp"
#include "dungeon/things/DungeonItemSpawn.hpp"

namespace App
{

DungeonPartyUnitActor* FieldSpawning::SpawnPartyUnit(const ClientPartyUnitData&, SceneObject*, bool, int32_t)
{
    return {};
} // to come
void FieldSpawning::ChangePartyUnitModel(const ClientPartyUnitData&, DungeonPartyUnitActor*, const Place&) {} // to come
void FieldSpawning::SetUpAutoRunPath() {} // to come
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
void FieldSpawning::AddDungeonItemObject(DungeonItemObject*) {} // to come
std::vector<Handle<DungeonItemSpawn>> FieldSpawning::GetItemSpawnList() const { return {}; } // to come
std::string FieldSpawning::GetEventModelPath(int64_t) { return {}; } // to come
void FieldSpawning::LoadEventModel(BatchLoader&) const {} // to come
void FieldSpawning::SetupEventModel(const BatchLoader&) {} // to come
Routine FieldSpawning::DownloadDramaResource() { return {}; } // to come

} // namespace App
