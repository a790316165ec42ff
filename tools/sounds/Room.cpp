#include "sounds/Room.hpp"

#include <array>
#include <cmath>

namespace Sounds
{

// Eight ways that the sound can take; where they end it scatters into all of them again.
void AddRoom(Engine::SoundWave& wave, float share)
{
    if (share <= 0)
        return;
    constexpr std::array<size_t, 8> lengths = {1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797};
    constexpr float ringSeconds = 1.5f;
    std::array<std::vector<float>, 8> ways;
    std::array<float, 8> losses{}, walls{};
    for (size_t way = 0; way < ways.size(); ++way)
    {
        ways[way].resize(lengths[way]);
        losses[way] = std::pow(0.001f, static_cast<float>(lengths[way]) / (ringSeconds * Engine::SoundWave::Rate));
    }
    for (size_t frame = 0; frame < wave.Frames(); ++frame)
    {
        float* sample = &wave.Samples[frame * 2];
        std::array<float, 8> back{};
        float sum = 0;
        for (size_t way = 0; way < ways.size(); ++way)
        {
            const float heard = ways[way][frame % lengths[way]] * losses[way];
            walls[way] += (heard - walls[way]) * 0.45f; // wood swallows the high tones
            sum += back[way] = walls[way];
        }
        const float in[2] = {sample[0], sample[1]};
        for (size_t way = 0; way < ways.size(); ++way)
        {
            ways[way][frame % lengths[way]] = in[way % 2] + back[way] - sum / 4;
            sample[way % 2] += back[way] * share * (way % 4 < 2 ? 0.5f : -0.5f);
        }
    }
}

} // namespace Sounds
