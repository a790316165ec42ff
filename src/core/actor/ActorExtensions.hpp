/*
 * Kills an actor through a pointer that may be null.
 */
#pragma once
#include "core/actor/Actor.hpp"

namespace App
{

inline void SafeKill(Actor* actor)
{
    if (actor)
        actor->Kill();
}

} // namespace App
