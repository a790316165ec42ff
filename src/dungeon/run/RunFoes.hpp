#pragma once
#include "dungeon/run/RunBase.hpp"

namespace App
{

// Hidden foes come out, and the player is told.
class RunFoes : public virtual RunBase
{
public:
    void ExecEnemyPop(const std::vector<int32_t>& enemySymbolIds, bool isCursed) override;
    void ExecEnemySummon(
        DungeonEnemyActor* caller, const std::vector<DungeonEnemySpawn::EnemySummon>& summonEnemys) override;
};

} // namespace App
