/*
 * Offers the herb to OnTouch when the player's body touches it, and empties the callback once it
 * is taken. A refusal keeps it, so the next touch asks again. PlayDisappearance puts an effect in
 * place of the first child.
 */
#include "dungeon/things/DungeonHpObject.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "ui/UIUtil.hpp"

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

void DungeonHpObject::PlayDisappearance(int64_t vfxId)
{
    // Done before the effect is made: on an object without children the effect would itself be the
    // first child.
    if (!GetSceneObject()->Children().empty())
        UIUtil::SetDisplay(GetSceneObject()->Children().front(), false);
    if (const auto effect = ObjectPoolManager::Instance()->GetVfxPrefab(vfxId))
        _objDisappearance = Instantiate(effect, GetSceneObject());
}

void DungeonHpObject::WhenDisabled() { UIUtil::SetDisplay(_objDisappearance, false); }

} // namespace App
