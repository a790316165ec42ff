/*
 * Announces a foe's starting place to FieldSpawning, waiting frame by frame until that exists;
 * only the symbol number is a required field.
 */
#include "dungeon/foes/DungeonEnemySpawn.hpp"

#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/Dungeon.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonEnemySpawn)

void DungeonEnemySpawn::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo));
    fields.BindOptional(NAMED(IsHide, RouteList, SummonList));
}

Routine DungeonEnemySpawn::Register()
{
    while (!Dungeon<FieldSpawning>())
        co_yield Frame();
    Dungeon<FieldSpawning>()->AddEnemySpawn(this);
}

} // namespace App
