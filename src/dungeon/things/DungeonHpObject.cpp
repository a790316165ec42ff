#include "dungeon/things/DungeonHpObject.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonHpObject)

void DungeonHpObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, SupportItemId));
    fields.BindOperations(this, NAMED(&DungeonHpObject::OnEnter));
}

void DungeonHpObject::OnEnter(Collider* other)
{
    if (IsPlayer(other) && OnTouch(this))
        OnTouch = {};
}

void DungeonHpObject::PlayDisappearance(int64_t) {} // to come

} // namespace App
