#pragma once
#include "base/Time.hpp"

#include <cstdint>

// The one place that knows the time. Headless, the clock is simulated: each frame takes exactly one thirtieth of a
// second, however long the work takes.
namespace Engine::Clock
{

constexpr float FramesPerSecond = 30;

double GameTime(); // seconds since the start, follows the time scale; the same during a whole frame
float DeltaTime(); // seconds of game time that the last frame took
double RealTime(); // seconds since the start; the same during a whole frame
float RealDeltaTime();
float FixedDeltaTime(); // of one fixed step
int64_t FrameCount();

float TimeScale();
void SetTimeScale(float scale);

Shared::Time Now(); // the device's clock, with its offset
Shared::Time UtcNow();
Shared::Time ToLocal(Shared::Time time); // the same moment as the device's clock shows it

// For what must not be simulated: as long as one of these lives (a request, a load, a task is under way), a simulated
// clock is never faster than the real one, so that no time-out fires early.
class RealTimeHold
{
public:
    RealTimeHold();
    RealTimeHold(const RealTimeHold&) = delete;
    ~RealTimeHold();
};

// The frame loop's part.
void Start(bool isSimulated, double frameSeconds = 1 / FramesPerSecond); // longer ones where nobody watches
void NextFrame(); // waits for the frame's turn, then moves every time on
void SetNow(Shared::Time now); // a simulated device clock goes on from here

} // namespace Engine::Clock
