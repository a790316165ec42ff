#pragma once

#include "engine/sound/Voice.hpp"

namespace Engine
{

// Adds up all voices. Whoever asks for frames moves them on, with or without a sound card.
class Mixer
{
public:
    std::shared_ptr<Voice> Play(std::shared_ptr<const SoundWave> wave, size_t startFrame = 0);
    void Mix(std::span<float> output);

private:
    std::vector<std::shared_ptr<Voice>> _voices;
};

} // namespace Engine
