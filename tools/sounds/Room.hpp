#pragma once
#include "engine/sound/SoundWave.hpp"

namespace Sounds
{

// Adds what comes back from the walls of a wooden room, up to the end of the wave.
void AddRoom(Engine::SoundWave& wave, float share);

} // namespace Sounds
