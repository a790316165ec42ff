#pragma once
#include "engine/sound/SoundWave.hpp"

#include <string>

namespace Sounds
{

// A whole Ogg Vorbis file. Several of them joined end to end make a wave bank; each needs a serial number of its own.
std::string EncodeVorbis(const Engine::SoundWave& wave, float quality, int serial);

} // namespace Sounds
