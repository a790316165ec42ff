#include "audio/CueAudioStatus.hpp"

#include <utility>

namespace App
{

void CueAudioStatus::Begin(std::shared_ptr<Voice> voice, size_t startFrame, size_t frames)
{
    _voice = std::move(voice);
    ++_voice->Listeners;
    _startFrame = startFrame;
    _frames = frames;
    _voice->IsPaused = _isPaused;
}

PlayStatus CueAudioStatus::Status() const
{
    if (_isOver || (_voice && _voice->IsEnded()))
        return PlayStatus::Removed;
    return _voice ? PlayStatus::Playing : PlayStatus::Prep;
}

float CueAudioStatus::Time() const { return float(Position()) / float(SoundWave::Rate); }
int64_t CueAudioStatus::TimeFromSamples() const { return int64_t(Position() * 1000 / SoundWave::Rate); }
float CueAudioStatus::Length() const { return float(_frames) / float(SoundWave::Rate); }

void CueAudioStatus::Stop()
{
    if (!std::exchange(_isOver, true) && _voice && --_voice->Listeners == 0)
        _voice->Stop();
}

void CueAudioStatus::SetPaused(bool isPaused)
{
    _isPaused = isPaused;
    if (_voice)
        _voice->IsPaused = isPaused;
}

} // namespace App
