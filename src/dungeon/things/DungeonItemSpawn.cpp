#include "dungeon/things/DungeonItemSpawn.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonItemObject)
HOVRA_COMPONENT(DungeonItemSpawn)

void DungeonItemObject::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_objGetEffect));
    fields.BindOperations(this, NAMED(&DungeonItemObject::OnEnter));
}

void DungeonItemSpawn::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, SpawnRadius, ItemType, ItemNum));
    fields.BindOptional(NAMED(IsFirstTime));
}

void DungeonItemObject::OnEnter(Collider*) {} // to come
void DungeonItemSpawn::InitializeItemSpawn(int32_t&, const Setting&) {} // to come

} // namespace App
