#include "dungeon/foes/DungeonEnemyActor.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonEnemyActor)

void DungeonEnemyActor::Setup(const SetupData&) {} // to come
void DungeonEnemyActor::ResumeEncountCancel() {} // to come

} // namespace App
