#pragma once
#include "core/actor/Actor.hpp"

namespace App
{

inline void SafeKill(Actor* actor)
{
    if (actor)
        actor->Kill();
}

// Of the object that carries it; none is left alone.
inline void SetSceneObjectActive(Component* component, bool isActive)
{
    if (component)
        component->GetSceneObject()->SetActive(isActive);
}

} // namespace App
