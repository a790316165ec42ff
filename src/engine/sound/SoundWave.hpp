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
    size_t LoopStart = 0;
    size_t LoopEnd = 0; // a frame behind LoopStart; otherwise the wave plays once

    size_t Frames() const { return Samples.size() / 2; }
    bool IsLooping() const { return LoopStart < LoopEnd && LoopEnd <= Frames(); }
};

} // namespace Engine
