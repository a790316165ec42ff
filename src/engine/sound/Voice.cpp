#include "engine/sound/Voice.hpp"

#include <algorithm>

namespace Engine
{

Voice::Voice(std::shared_ptr<const SoundWave> wave, size_t startFrame) : _wave(std::move(wave)), _frame(startFrame) {}

void Voice::Fade(float volume, float seconds)
{
    _target = volume;
    _fadeFrames = seconds > 0 ? static_cast<size_t>(seconds * static_cast<float>(SoundWave::Rate)) : 0;
    if (_fadeFrames == 0)
        _volume = volume;
}

void Voice::AddTo(std::span<float> output)
{
    const float left = std::min(1.0f, 1 - Pan);
    const float right = std::min(1.0f, 1 + Pan);
    for (size_t i = 0; i + 1 < output.size() && !IsPaused && !_isEnded; i += 2)
    {
        if (_wave->IsLooping() && _frame >= _wave->LoopEnd)
            _frame = _wave->LoopStart;
        if (_frame >= _wave->Frames())
        {
            _isEnded = true;
            return;
        }
        output[i] += _wave->Samples[_frame * 2] * _volume * left;
        output[i + 1] += _wave->Samples[_frame * 2 + 1] * _volume * right;
        ++_frame;
        ++_played;
        StepFade();
    }
}

void Voice::StepFade()
{
    if (_fadeFrames == 0)
        return;
    _volume += (_target - _volume) / static_cast<float>(_fadeFrames);
    if (--_fadeFrames == 0)
        _volume = _target;
}

} // namespace Engine
