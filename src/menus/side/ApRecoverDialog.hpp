#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"

namespace App
{

Routine ShowApRecoverDialog(); // one portion of stamina, for gems or free; ends when the player has enough of it

} // namespace App
