#include "dungeon/core/FieldSpawning.hpp"

#include "dungeon/DungeonManager.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/foes/DungeonEnemySpawn.hpp"

#include <algorithm>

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

DungeonEnemyActor* FieldSpawning::GetEnemyActor(int64_t symbolNo) const
{
    for (const auto& entity : ActorEntityList.Entitys())
        if (auto* enemy = entity->GetEnemyActor(); enemy && enemy->GetSymbolNo() == symbolNo)
            return enemy;
    return nullptr;
}

void FieldSpawning::ClearEnemyEntity(int64_t symbolNo, bool isRunAway)
{
    for (const auto& entity : std::vector(ActorEntityList.Entitys()))
        if (const auto* enemy = entity->GetEnemyActor(); enemy && enemy->GetSymbolNo() == symbolNo)
            entity->Clear();
    const auto run = isRunAway ? DungeonManager::Instance()->GetExploringData() : nullptr;
    if (run && std::ranges::find(run->RunAwayEnemySymbolIds, symbolNo) == run->RunAwayEnemySymbolIds.end())
        run->RunAwayEnemySymbolIds.push_back(symbolNo); // it doesn't come back when the run goes on
}

} // namespace App
