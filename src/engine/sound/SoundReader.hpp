#pragma once
#include "engine/sound/SoundWave.hpp"

#include <algorithm>
#include <memory>
#include <span>

namespace Engine
{

// What a voice plays, read piece by piece: left and right in turn, SoundWave::Rate frames a second.
class SoundReader
{
public:
    virtual ~SoundReader() = default;

    // Fills the samples and returns how many frames came. Fewer than there is room for are the end: whoever only waits
    // for more gives silence.
    virtual size_t Read(std::span<float> samples) = 0;
    virtual void Seek(size_t) {} // to a frame; only where a voice starts late or loops

    size_t LoopStart = 0;
    size_t LoopEnd = 0; // a frame behind LoopStart; otherwise it plays once
};

// Reads a sound that is in memory as a whole.
class WaveReader final : public SoundReader
{
public:
    explicit WaveReader(std::shared_ptr<const SoundWave> wave) : _wave(std::move(wave)) {}

    size_t Read(std::span<float> samples) override
    {
        const size_t frames = std::min(samples.size() / 2, _wave->Frames() - _frame);
        std::copy_n(_wave->Samples.begin() + static_cast<ptrdiff_t>(_frame * 2), frames * 2, samples.begin());
        _frame += frames;
        return frames;
    }
    void Seek(size_t frame) override { _frame = std::min(frame, _wave->Frames()); }

private:
    std::shared_ptr<const SoundWave> _wave;
    size_t _frame = 0;
};

} // namespace Engine
