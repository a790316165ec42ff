#include "engine/sound/SoundGroup.hpp"

#include "engine/Clock.hpp"
#include "engine/sound/Mixer.hpp"

namespace Engine
{

std::shared_ptr<Voice> SoundGroup::Play(std::unique_ptr<SoundReader> reader, size_t startFrame)
{
    std::erase_if(_voices, [](const auto& voice) { return voice->IsEnded(); });
    const auto voice = Mixer::Instance().Play(std::move(reader), startFrame);
    voice->Fade(_volume, 0);
    return _voices.emplace_back(voice);
}

void SoundGroup::SetVolume(float volume)
{
    if (_volume == volume)
        return;
    _volume = volume;
    for (const auto& voice : _voices)
        voice->Fade(volume, 1 / Clock::FramesPerSecond);
}

void SoundGroup::SetPaused(bool isPaused)
{
    for (const auto& voice : _voices)
        voice->IsPaused = isPaused;
}

void SoundGroup::Stop()
{
    for (const auto& voice : _voices)
        voice->Stop();
    _voices.clear();
}

bool SoundGroup::IsPlaying() const
{
    return std::any_of(_voices.begin(), _voices.end(), [](const auto& voice) { return !voice->IsEnded(); });
}

} // namespace Engine
