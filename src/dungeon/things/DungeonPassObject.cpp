/*
 * Gives a passage its centre and shows one of its looks at a time.
 */
#include "dungeon/things/DungeonPassObject.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

void DungeonPassObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo));
    fields.BindOptional(NAMED(_passCenter, _passSize));
}

Vector3 DungeonPassObject::GetCenter() const
{
    // The offset turns with the object, so it stays in the passage however that is placed.
    return GetTransform()->Position() + GetTransform()->Rotation() * _passCenter;
}

void DungeonPassObject::ShowOnly(std::initializer_list<Handle<SceneObject>> looks, const SceneObject* shown)
{
    // When shown is null all looks are hidden, as a null entry never counts as a match.
    for (SceneObject* look : looks)
        UIUtil::SetDisplay(look, look && look == shown);
}

} // namespace App
