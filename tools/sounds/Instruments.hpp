#pragma once
#include "engine/sound/SoundWave.hpp"

#include <string_view>

namespace Sounds
{

struct Note
{
    double Start = 0; // seconds
    double Length = 0; // while it is held
    double Frequency = 0;
    float Volume = 1;
    float Pan = 0; // -1 is left, 1 is right
    uint32_t Seed = 0; // no two notes sound quite alike
};

// Adds a note to the wave, cut at its end.
using Instrument = void (*)(Engine::SoundWave& wave, const Note& note);

Instrument FindInstrument(std::string_view name); // null for an unknown one

// The sea for the whole length of the wave, a breath every eight seconds; its end runs on into its beginning.
void AddSea(Engine::SoundWave& wave, float volume, uint32_t seed);

} // namespace Sounds
