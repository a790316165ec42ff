#pragma once
#include "core/actor/Actor.hpp"

namespace App
{

// Whatever lives in a dungeon.
class DungeonBaseActor : public Actor
{
protected:
    using Actor::Actor;
};

} // namespace App
