#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"

namespace App
{

// Gives up the quest that the player is in, if any, with its saved run; the server hears of it.
Routine AbandonQuest();

} // namespace App
