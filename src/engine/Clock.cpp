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
} Now_;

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

double GameTime() { return Now_.Game; }
float DeltaTime() { return Now_.Delta; }
double RealTime() { return Now_.Real; }
float RealDeltaTime() { return Now_.RealDelta; }
float FixedDeltaTime() { return 0.02f; }
int64_t FrameCount() { return Now_.Frame; }

float TimeScale() { return Now_.Scale; }
void SetTimeScale(float scale) { Now_.Scale = std::max(scale, 0.0f); }

Shared::Time Now()
{
    if (!Now_.IsSimulated)
        return DeviceClock();
    return Now_.Start + Shared::Span{int64_t(Now_.Real * double(Shared::TicksPerSecond))};
}

Shared::Time UtcNow() { return Now().At(0); }

Shared::Time ToLocal(Shared::Time time)
{
    return Now_.IsSimulated ? time.At(Now_.Start.OffsetMinutes) : InDeviceZone(time);
}

RealTimeHold::RealTimeHold() { ++Holds; }
RealTimeHold::~RealTimeHold() { --Holds; }

void Start(bool isSimulated, double frameSeconds)
{
    Now_ = {};
    Now_.IsSimulated = isSimulated;
    Now_.SimulatedFrame = frameSeconds;
    Now_.Start = DeviceClock();
}

void NextFrame()
{
    using std::chrono::duration;
    using std::chrono::steady_clock;

    const auto due = Now_.LastFrame + std::chrono::duration_cast<steady_clock::duration>(duration<double>(FrameLength));
    double passed = Now_.SimulatedFrame;
    if (!Now_.IsSimulated || Holds > 0)
    {
        // A simulated clock need not be smooth: while something is awaited it looks again soon.
        std::this_thread::sleep_until(
            Now_.IsSimulated ? std::min(due, steady_clock::now() + std::chrono::milliseconds(1)) : due);
        const double since = duration<double>(steady_clock::now() - Now_.LastFrame).count();
        passed = Now_.IsSimulated ? std::min(since, passed) : since; // a slow machine must not skip anything
    }
    Now_.LastFrame = steady_clock::now();
    Now_.Real += passed;
    Now_.RealDelta = float(passed);
    Now_.Delta = float(std::min(passed, std::max(LongestFrame, Now_.SimulatedFrame))) * Now_.Scale;
    Now_.Game += double(Now_.Delta);
    ++Now_.Frame;
}

void SetNow(Shared::Time now) { Now_.Start = now - Shared::Span{int64_t(Now_.Real * double(Shared::TicksPerSecond))}; }

} // namespace Engine::Clock
