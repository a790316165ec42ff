#include "dungeon/run/RunFoes.hpp"

namespace App
{

void RunFoes::ExecEnemyPop(const std::vector<int32_t>&, bool) {} // to come
void RunFoes::ExecEnemySummon(DungeonEnemyActor*, const std::vector<DungeonEnemySpawn::EnemySummon>&) {} // to come

} // namespace App
