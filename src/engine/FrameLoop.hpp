#pragma once
#include "engine/Callback.hpp"

#include <cstdint>

namespace Engine
{

// One frame in its fixed order. Parts of the engine that move something join in at a phase.
namespace FrameLoop
{

enum class Phase
{
    Input, // touches and keys of this frame
    Look, // the cameras stand where they will draw from: whatever hangs over something in space goes there
    Layout,
    Draw,
    End,
    Count
};

void AddStep(Phase phase, Callback<void()> step);
void RemoveStep(Phase phase, const Callback<void()>& step);

void RunFrame();

void Quit(); // after this frame
bool IsQuitting();

} // namespace FrameLoop
} // namespace Engine
