/*
 * Switches its object on as soon as StartIn is called, then leaves the caller a routine to wait
 * on.
 */
#include "dungeon/hud/DungeonAdvLoading.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonAdvLoading)

void DungeonAdvLoading::Bind(SceneFields& fields) { fields.Bind(NAMED(_anim)); }

Routine DungeonAdvLoading::StartIn()
{
    GetSceneObject()->SetActive(true);
    return UIUtil::WaitForNormalizedTime(_anim, "Default");
}

} // namespace App
