#include "engine/sound/Voice.hpp"

#include <array>
#include <cmath>

namespace Engine
{

namespace
{

constexpr float StopSeconds = 0.005f;
constexpr size_t SeamFrames = SoundWave::Rate / 100;

} // namespace

Voice::Voice(std::unique_ptr<SoundReader> reader, size_t startFrame) : _reader(std::move(reader)), _frame(startFrame)
{
    if (_frame > 0)
        _reader->Seek(_frame);
}

void Voice::Fade(float volume, float seconds)
{
    if (_isStopping)
        return;
    _target = volume;
    _fadeFrames = seconds > 0 ? static_cast<size_t>(seconds * static_cast<float>(SoundWave::Rate)) : 0;
    if (_fadeFrames == 0)
        _volume = volume;
    else
        _fadeStep = (volume - _volume) / static_cast<float>(_fadeFrames);
}

void Voice::Stop()
{
    Fade(0, StopSeconds);
    _isStopping = true;
    _isOver = _isOver || IsPaused || _volume == 0;
}

void Voice::AddTo(std::span<float> output)
{
    std::array<float, 1024> samples;
    while (!output.empty() && !IsPaused && !_isOver)
    {
        const auto piece = std::span(samples).first(std::min(samples.size(), output.size()));
        const size_t frames = Read(piece);
        Add(piece.first(frames * 2), output);
        _played += frames;
        _isOver = frames * 2 < piece.size() || (_isStopping && _fadeFrames == 0);
        output = output.subspan(piece.size());
    }
}

size_t Voice::Read(std::span<float> samples)
{
    const bool isLooping = _reader->LoopStart < _reader->LoopEnd;
    const size_t wanted = samples.size() / 2;
    size_t done = 0;
    while (done < wanted)
    {
        if (isLooping && _frame >= _reader->LoopEnd)
            BeginLoopAnew();
        const size_t step = isLooping ? std::min(wanted - done, _reader->LoopEnd - _frame) : wanted - done;
        const size_t read = _reader->Read(samples.subspan(done * 2, step * 2));
        BlendSeam(samples.subspan(done * 2, read * 2));
        _frame += read;
        done += read;
        if (read < step)
            break;
    }
    return done;
}

// A packed sound is never quite the same at both ends of its loop, and a step between them would click.
void Voice::BeginLoopAnew()
{
    _seam.resize(SeamFrames * 2);
    _seam.resize(_reader->Read(_seam) * 2);
    _seamFrame = 0;
    _reader->Seek(_frame = _reader->LoopStart);
}

void Voice::BlendSeam(std::span<float> samples)
{
    const size_t frames = _seam.size() / 2;
    for (size_t i = 0; i < samples.size() && _seamFrame < frames; i += 2, ++_seamFrame)
    {
        const float share = static_cast<float>(_seamFrame) / static_cast<float>(frames);
        for (size_t channel = 0; channel < 2; ++channel)
            samples[i + channel] = std::lerp(_seam[_seamFrame * 2 + channel], samples[i + channel], share);
    }
}

void Voice::Add(std::span<const float> samples, std::span<float> output)
{
    const float left = std::min(1.0f, 1 - Pan);
    const float right = std::min(1.0f, 1 + Pan);
    size_t i = 0;
    for (; i < samples.size() && _fadeFrames > 0; i += 2)
    {
        output[i] += samples[i] * _volume * left;
        output[i + 1] += samples[i + 1] * _volume * right;
        _volume += _fadeStep;
        if (--_fadeFrames == 0)
            _volume = _target;
    }
    const float leftVolume = _volume * left;
    const float rightVolume = _volume * right;
    for (; i < samples.size(); i += 2)
    {
        output[i] += samples[i] * leftVolume;
        output[i + 1] += samples[i + 1] * rightVolume;
    }
}

} // namespace Engine
