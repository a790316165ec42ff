#pragma once
#include "engine/sound/SoundWave.hpp"

namespace Sounds
{

float PeakOf(const Engine::SoundWave& wave); // dBFS, 0 is the loudest there is
float LoudnessOf(const Engine::SoundWave& wave); // LUFS, as people hear it (ITU-R BS.1770), pauses left out
void Amplify(Engine::SoundWave& wave, float decibels);

} // namespace Sounds
