#pragma once

#include "engine/sound/SoundWave.hpp"

#include <memory>
#include <span>

namespace Engine
{

// One playback of a wave.
class Voice
{
public:
    explicit Voice(std::shared_ptr<const SoundWave> wave, size_t startFrame = 0);

    bool IsPaused = false;
    float Pan = 0; // -1 is left, 1 is right

    void Fade(float volume, float seconds);
    void Stop() { _isEnded = true; }

    bool IsEnded() const { return _isEnded; }
    float Volume() const { return _volume; }
    size_t PlayedFrames() const { return _played; }

    void AddTo(std::span<float> output);

private:
    void StepFade();

    std::shared_ptr<const SoundWave> _wave;
    size_t _frame;
    size_t _played = 0;
    float _volume = 1;
    float _target = 1;
    size_t _fadeFrames = 0;
    bool _isEnded = false;
};

} // namespace Engine
