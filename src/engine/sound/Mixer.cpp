#include "engine/sound/Mixer.hpp"

#include <bit>
#include <cmath>

namespace Engine
{

Mixer& Mixer::Instance()
{
    static Mixer mixer;
    return mixer;
}

std::shared_ptr<Voice> Mixer::Play(std::unique_ptr<SoundReader> reader, size_t startFrame)
{
    return _voices.emplace_back(std::make_shared<Voice>(std::move(reader), startFrame));
}

std::shared_ptr<Voice> Mixer::Play(std::shared_ptr<const SoundWave> wave, size_t startFrame)
{
    return Play(std::make_unique<WaveReader>(std::move(wave)), startFrame);
}

void Mixer::Mix(std::span<float> output)
{
    std::fill(output.begin(), output.end(), 0.0f);
    _peak = 0;
    if (_voices.empty() && !OnMixed)
        return; // ten thousand silent fights are mixed, too
    for (const auto& voice : _voices)
        voice->AddTo(output);
    std::erase_if(_voices, [](const auto& voice) { return voice->_isOver; });
    if (OnMixed)
        OnMixed(output);
    uint32_t peak = 0; // from 0 up, the bits of numbers stand in their order, and many are compared at once
    for (float& sample : output)
    {
        sample = std::clamp(sample, -1.0f, 1.0f);
        peak = std::max(peak, std::bit_cast<uint32_t>(std::abs(sample)));
    }
    _peak = std::bit_cast<float>(peak);
}

} // namespace Engine
