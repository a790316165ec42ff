#include "dungeon/figures/DungeonPartyUnitActor.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonPartyUnitActor)

void DungeonPartyUnitActor::Setup(const SetupData&) {} // to come

} // namespace App
