#pragma once
#include "engine/Routine.hpp"

namespace App::StoreReview
{

// The store asks the player what the game is worth, or doesn't: nobody learns what came of it.
Engine::Routine LaunchRequest();

} // namespace App::StoreReview
