/*
 * Shifts a weapon's model by the offset of a marked node below its first child, and switches a
 * bound list of effect objects together.
 */
#include "art/models/WeaponModelController.hpp"

#include "core/util/SceneObjectExtensions.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponModelController)

bool WeaponModelController::AdjustCenter()
{
    if (GetSceneObject()->Children().empty())
        return false;
    const auto& nodes = GetSceneObject()->Children().front()->Children();
    const auto center =
        std::find_if(nodes.begin(), nodes.end(), [](const SceneObject* node) { return node->Name == "Weapon_Center"; });
    if (center == nodes.end())
        return false;
    // A node at (0, 0.4, 0) moves this object to (0, -0.4, 0), which cancels the offset.
    GetTransform()->SetLocalPosition(-(*center)->GetTransform()->LocalPosition());
    return true;
}

void WeaponModelController::SetHighEffectEnable(bool isEnabled)
{
    for (const auto& effect : _nullHighEffects)
        SetSceneObjectActive(effect, isEnabled);
}

} // namespace App
