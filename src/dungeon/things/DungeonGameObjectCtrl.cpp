/*
 * Binds a GUID, which the scene must give, and an optional name and list of objects.
 */
#include "dungeon/things/DungeonGameObjectCtrl.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonGameObjectCtrl)

void DungeonGameObjectCtrl::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(GUID));
    fields.BindOptional(NAMED(ObjectList, _Name));
}

} // namespace App
