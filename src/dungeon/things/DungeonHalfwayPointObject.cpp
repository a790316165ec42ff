#include "dungeon/things/DungeonHalfwayPointObject.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonHalfwayPointObject)

void DungeonHalfwayPointObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo));
    fields.BindOptional(
        NAMED(Status, _pointCloseWait, _pointOpenWait, _pointThroughEffect, _passCenter, _passSize, _onEventGUID));
}

Vector3 DungeonHalfwayPointObject::GetCenter() const { return {}; } // to come
void DungeonHalfwayPointObject::StartOpen() {} // to come
void DungeonHalfwayPointObject::StartOpenWait() {} // to come
void DungeonHalfwayPointObject::StartCloseWait() {} // to come

} // namespace App
