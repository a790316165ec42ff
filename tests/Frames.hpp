#pragma once
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"

#include <stdexcept>

inline void RunFrames(int count = 1)
{
    while (count-- > 0)
        Engine::FrameLoop::RunFrame();
}
inline void RunSeconds(float seconds) { RunFrames(int(seconds * Engine::Clock::FramesPerSecond)); }

// A request, a load or a task. Until it ends a simulated clock goes with the real one, and frames are short.
inline bool IsSomethingUnderWay() { return Engine::Clock::RealDeltaTime() < 0.99f / Engine::Clock::FramesPerSecond; }

// For whatever a worker, a server or a loader has a part in: how many frames that takes depends on the machine.
template <class Condition>
void RunUntil(Condition isTrue)
{
    constexpr int most = 100'000; // a millisecond each while something is under way
    for (int frame = 0; !isTrue(); ++frame)
    {
        if (frame == most)
            throw std::runtime_error("nothing came of it");
        Engine::FrameLoop::RunFrame();
    }
}
