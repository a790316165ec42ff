#pragma once
#include "audio/IAudioStatus.hpp"
#include "engine/sound/Voice.hpp"

namespace App
{

// The playback of a cue. It is handed out before the cue's sheet is there.
class CueAudioStatus final : public IAudioStatus
{
public:
    void Begin(std::shared_ptr<Voice> voice, size_t startFrame, size_t frames);
    void GiveUp() { _isOver = true; } // it never begins

    bool IsValid() const override { return _voice != nullptr; }
    PlayStatus Status() const override;
    bool IsPaused() const override { return _voice ? _voice->IsPaused : _isPaused; }
    float Time() const override;
    int64_t TimeFromSamples() const override;
    float Length() const override;

    void Stop() override;
    void Pause() override { SetPaused(true); }
    void Resume() override { SetPaused(false); }

private:
    size_t Position() const { return _voice ? _startFrame + _voice->PlayedFrames() : 0; }
    void SetPaused(bool isPaused);

    std::shared_ptr<Voice> _voice;
    size_t _startFrame = 0, _frames = 0;
    bool _isOver = false, _isPaused = false;
};

} // namespace App
