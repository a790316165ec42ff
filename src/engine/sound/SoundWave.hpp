#pragma once

#include <cstddef>
#include <vector>

namespace Engine
{

// Decoded sound: left and right in turn, 48,000 frames a second.
struct SoundWave
{
    static constexpr size_t Rate = 48000;

    std::vector<float> Samples;

    size_t Frames() const { return Samples.size() / 2; }
};

} // namespace Engine
