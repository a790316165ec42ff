#include "engine/FrameLoop.hpp"

#include "base/Log.hpp"
#include "engine/camera/CameraRig.hpp"
#include "engine/camera/SpaceFollower.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentLoop.hpp"
#include "engine/ground/Touches.hpp"
#include "engine/Scene.hpp"
#include "engine/sequence/Director.hpp"
#include "engine/Tween.hpp"

#include <array>

namespace Engine::FrameLoop
{

namespace
{

constexpr int MostFixedSteps = 16; // after a long frame

std::array<Event<>, size_t(Phase::Count)> Steps;
double FixedTime = 0;
bool IsQuitAsked = false;

void Run(Phase phase)
{
    try
    {
        Steps[size_t(phase)]();
    }
    catch (const std::exception& error)
    {
        Shared::Log::Error("engine", "in frame phase ", int(phase), ": ", error.what());
    }
}

void RunFixedSteps()
{
    for (int i = 0; i < MostFixedSteps && FixedTime + Clock::FixedDeltaTime() <= Clock::GameTime(); ++i)
    {
        FixedTime += Clock::FixedDeltaTime();
        ComponentLoop::RunFixedStep();
    }
    if (FixedTime > Clock::GameTime() || Clock::GameTime() - FixedTime > 1)
        FixedTime = Clock::GameTime(); // the clock was started anew, or fell far behind
}

} // namespace

void AddStep(Phase phase, Callback<void()> step) { Steps[size_t(phase)].AddOnce(step); }

void RemoveStep(Phase phase, const Callback<void()>& step) { Steps[size_t(phase)].Remove(step); }

void RunFrame()
{
    Clock::NextFrame();
    Run(Phase::Input);
    RunFixedSteps();
    Scene::Update();
    ComponentLoop::RunStarts();
    Scene::FinishLoads();
    Touches::Update();
    ComponentLoop::RunFrame();
    ComponentLoop::RunRoutines();
    ComponentLoop::RunStarts(); // what has been made meanwhile is drawn in this frame, too
    Tween::UpdateAll();
    ClipPlayer::UpdateAll();
    Director::UpdateAll();
    ComponentLoop::RunStarts(); // and what they have shown for the first time
    ComponentLoop::RunAfterFrame();
    CameraRig::UpdateAll();
    Run(Phase::Look);
    SpaceFollower::UpdateAll();
    Run(Phase::Layout);
    Run(Phase::Draw);
    Object::EndFrame();
    Run(Phase::End);
}

void Quit() { IsQuitAsked = true; }
bool IsQuitting() { return IsQuitAsked; }

} // namespace Engine::FrameLoop
