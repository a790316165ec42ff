#include "engine/Clock.hpp"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <thread>

namespace Engine::Clock
{

namespace
{

constexpr double FrameLength = 1.0 / FramesPerSecond;
constexpr double LongestFrame = 1.0 / 3; // a frame that took longer counts as this much game time

struct
{
    double Game = 0, Real = 0;
    float Delta = float(FrameLength), RealDelta = float(FrameLength), Scale = 1;
    int64_t Frame = 0;
    bool IsSimulated = false;
    double SimulatedFrame = FrameLength;
    std::chrono::steady_clock::time_point LastFrame = std::chrono::steady_clock::now();
    Shared::Time Start; // the device's clock when Real was 0
} Current;

std::atomic<int> Holds = 0;

Shared::Time InDeviceZone(Shared::Time time)
{
    const std::time_t seconds = (time - Shared::UnixEpoch).Ticks / Shared::TicksPerSecond;
    std::tm local{};
    localtime_r(&seconds, &local);
    return time.At(int16_t(local.tm_gmtoff / 60));
}

Shared::Time DeviceClock()
{
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return InDeviceZone(Shared::UnixEpoch
        + Shared::Span{std::chrono::duration_cast<std::chrono::nanoseconds>(sinceEpoch).count() / 100});
}

} // namespace

double GameTime() { return Current.Game; }
float DeltaTime() { return Current.Delta; }
double RealTime() { return Current.Real; }
float RealDeltaTime() { return Current.RealDelta; }
float FixedDeltaTime() { return 0.02f; }
int64_t FrameCount() { return Current.Frame; }

float TimeScale() { return Current.Scale; }
void SetTimeScale(float scale) { Current.Scale = std::max(scale, 0.0f); }

Shared::Time Now()
{
    if (!Current.IsSimulated)
        return DeviceClock();
    return Current.Start + Shared::Span{int64_t(Current.Real * double(Shared::TicksPerSecond))};
}

Shared::Time UtcNow() { return Now().At(0); }

Shared::Time ToLocal(Shared::Time time)
{
    return Current.IsSimulated ? time.At(Current.Start.OffsetMinutes) : InDeviceZone(time);
}

RealTimeHold::RealTimeHold() { ++Holds; }
RealTimeHold::~RealTimeHold() { --Holds; }

void Start(bool isSimulated, double frameSeconds)
{
    Current = {};
    Current.IsSimulated = isSimulated;
    Current.SimulatedFrame = frameSeconds;
    Current.Start = DeviceClock();
}

void NextFrame()
{
    using std::chrono::duration;
    using std::chrono::steady_clock;

    const auto due =
        Current.LastFrame + std::chrono::duration_cast<steady_clock::duration>(duration<double>(FrameLength));
    double passed = Current.SimulatedFrame;
    if (!Current.IsSimulated || Holds > 0)
    {
        // A simulated clock need not be smooth: while something is awaited it looks again soon.
        std::this_thread::sleep_until(
            Current.IsSimulated ? std::min(due, steady_clock::now() + std::chrono::milliseconds(1)) : due);
        const double since = duration<double>(steady_clock::now() - Current.LastFrame).count();
        passed = Current.IsSimulated ? std::min(since, passed) : since; // a slow machine must not skip anything
    }
    Current.LastFrame = steady_clock::now();
    Current.Real += passed;
    Current.RealDelta = float(passed);
    Current.Delta = float(std::min(passed, std::max(LongestFrame, Current.SimulatedFrame))) * Current.Scale;
    Current.Game += double(Current.Delta);
    ++Current.Frame;
}

void SetNow(Shared::Time now)
{
    Current.Start = now - Shared::Span{int64_t(Current.Real * double(Shared::TicksPerSecond))};
}

} // namespace Engine::Clock
