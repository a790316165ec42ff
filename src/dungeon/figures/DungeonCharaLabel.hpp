#pragma once
#include "dungeon/figures/DungeonCharaActor.hpp"

namespace App
{

// Stands on what a figure strikes with, and says whose it is.
class DungeonCharaLabel final : public Component
{
public:
    Handle<DungeonCharaActor> CharaActor;
};

} // namespace App
