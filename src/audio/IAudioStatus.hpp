#pragma once
#include "core/App.hpp"

#include <cstdint>

namespace App
{

enum class PlayStatus
{
    Prep, // its cue sheet is still being loaded
    Playing,
    Removed // ended or stopped, or there was nothing to play
};

// One playback. Whoever started it may stop it, pause it or wait for its end.
class IAudioStatus
{
public:
    virtual ~IAudioStatus() = default;

    virtual bool IsValid() const = 0; // it has really begun
    virtual PlayStatus Status() const = 0;
    virtual bool IsPaused() const = 0;
    virtual float Time() const = 0; // seconds from the beginning of the sound, every round of a loop counted
    virtual int64_t TimeFromSamples() const = 0; // the same in ms
    virtual float Length() const = 0; // seconds of one round

    virtual void Stop() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
};

inline bool IsNullOrInvalid(const IAudioStatus* status) { return !status || !status->IsValid(); }

} // namespace App
