#include "dungeon/core/FieldFoes.hpp"

namespace App
{

FieldFoes::EncountParameter FieldFoes::GetEncountParameter(const EncountInfo&) const { return {}; } // to come
void FieldFoes::CtrlSetEncountEnemyFlag(bool) {} // to come
void FieldFoes::ExecEnemyPop(const std::vector<int32_t>&) {} // to come
void FieldFoes::ExecEnemySummon(DungeonEnemyActor*, const std::vector<DungeonEnemySpawn::EnemySummon>&) {} // to come
void FieldFoes::StartLinkEnemy(DungeonEnemyActor*, int64_t, float, DungeonPlayerActor*) {} // to come
void FieldFoes::FinishLinkEnemy(DungeonEnemyActor*) {} // to come
int32_t FieldFoes::GetCallEnemyNum(const DungeonEnemyActor*) const { return {}; } // to come
int32_t FieldFoes::GetLinkEnemyNum() const { return {}; } // to come

} // namespace App
