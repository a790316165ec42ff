#pragma once
#include "engine/Callback.hpp"
#include "engine/sound/Voice.hpp"

namespace Engine
{

// Adds up all voices. Whoever asks for frames moves them on, with or without a sound card.
class Mixer
{
public:
    static Mixer& Instance(); // the one that players hear

    std::shared_ptr<Voice> Play(std::unique_ptr<SoundReader> reader, size_t startFrame = 0);
    std::shared_ptr<Voice> Play(std::shared_ptr<const SoundWave> wave, size_t startFrame = 0);
    void Mix(std::span<float> output);
    float Peak() const { return _peak; } // the highest sample of what was mixed last, 0 for silence

    Callback<void(std::span<const float>)> OnMixed; // before whatever is too loud is cut off

private:
    std::vector<std::shared_ptr<Voice>> _voices;
    float _peak = 0;
};

} // namespace Engine
