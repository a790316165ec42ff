#pragma once
#include "engine/sound/Voice.hpp"

namespace Engine
{

// Sounds that share a volume, a pause and an end.
class SoundGroup
{
public:
    std::shared_ptr<Voice> Play(std::unique_ptr<SoundReader> reader, size_t startFrame = 0);
    void SetVolume(float volume); // reached within a frame, so that nobody hears a step
    void SetPaused(bool isPaused);
    void Stop();
    bool IsPlaying() const;

private:
    std::vector<std::shared_ptr<Voice>> _voices;
    float _volume = 1;
};

} // namespace Engine
