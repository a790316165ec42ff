/*
 * Marks a place on the map and reports touches by the player's body or blow if its type is
 * AutoTarget. It reports on stay, so listeners must bear repeats.
 */
#include "dungeon/things/DungeonLocatorObject.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonLocatorObject)

void DungeonLocatorObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(Type));
    fields.BindOptional(NAMED(SymbolNo, IsAutoTarget, IsSearchTarget, AutoRunNo));
    fields.BindOperations(this, NAMED(&DungeonLocatorObject::OnStay));
}

void DungeonLocatorObject::OnStay(Collider* other)
{
    if (Type == LocatorType::AutoTarget && IsPlayerRelated(other))
        OnTouch(this);
}

} // namespace App
