#pragma once
#include "engine/sound/SoundWave.hpp"

#include <optional>
#include <string>

namespace Engine::VorbisFile
{

// The whole of an Ogg Vorbis file; none when it is missing, damaged, or not one or two channels at the mixer's rate.
std::optional<SoundWave> Read(const std::string& path);

} // namespace Engine::VorbisFile
