#pragma once
#include "base/Time.hpp"
#include "core/App.hpp"

namespace App
{

// The clock that actors read. It follows the time scale and stands still during a frame.
struct ActorTime
{
    double Time = 0; // seconds of game time
    float FixedDeltaTime = 0; // seconds of one fixed step
    float DeltaTime = 0; // seconds that the last frame took
    Shared::Time DateTime; // the device's clock when the frame began
};

// Counts down on that clock; without seconds it is over at once.
class ActorTimer
{
public:
    explicit ActorTimer(const ActorTime* time) : _time(time) {}
    ActorTimer(const ActorTime* time, float seconds) : _time(time) { Set(seconds); }

    void Set(float seconds) { _endTime = _time->Time + double(seconds); }
    bool IsOver() const { return _endTime <= _time->Time; }

private:
    const ActorTime* _time;
    double _endTime = 0;
};

} // namespace App
