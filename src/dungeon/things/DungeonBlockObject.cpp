#include "dungeon/things/DungeonBlockObject.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonBlockObject)

void DungeonBlockObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, TimeCondition));
    fields.BindOptional(
        NAMED(Status, _closeWait, _openWait, _doorClose, _passCenter, _passSize, _onEventGUID, _offEventGUID));
}

void DungeonBlockObject::SetClose(bool) {} // to come
void DungeonBlockObject::AddTime(float) {} // to come
Vector3 DungeonBlockObject::GetCenter() const { return {}; } // to come
void DungeonBlockObject::SetUpDispTime(DungeonBlockStatusIcon*) {} // to come

} // namespace App
