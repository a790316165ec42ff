#pragma once
#include "engine/sound/SoundReader.hpp"

#include <vector>

namespace Engine
{

// One playback of a sound.
class Voice
{
public:
    explicit Voice(std::unique_ptr<SoundReader> reader, size_t startFrame = 0);

    bool IsPaused = false;
    int Listeners = 0; // who asked for it together; it ends with the last of them
    float Pan = 0; // -1 is left, 1 is right

    void Fade(float volume, float seconds);
    void Stop(); // fades for a moment, so that it doesn't click

    bool IsEnded() const { return _isStopping || _isOver; }
    float Volume() const { return _volume; }
    size_t PlayedFrames() const { return _played; }

private:
    friend class Mixer;
    void AddTo(std::span<float> output);
    size_t Read(std::span<float> samples);
    void BeginLoopAnew();
    void BlendSeam(std::span<float> samples);
    void Add(std::span<const float> samples, std::span<float> output);

    std::unique_ptr<SoundReader> _reader;
    size_t _frame; // in the sound
    std::vector<float> _seam; // what follows a loop's end, while its beginning fades in over it
    size_t _seamFrame = 0;
    size_t _played = 0;
    float _volume = 1;
    float _target = 1;
    size_t _fadeFrames = 0;
    float _fadeStep = 0;
    bool _isStopping = false;
    bool _isOver = false;
};

} // namespace Engine
