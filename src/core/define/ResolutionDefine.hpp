#pragma once
#include "core/App.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "records/user/profile.hpp"

#include <map>

// How large the game's pictures are. The canvas always has the screen's own resolution; what stands in space is drawn
// smaller on weaker devices.
namespace App::ResolutionDefine
{

constexpr int TargetFrameRate = int(Clock::FramesPerSecond);
constexpr int DefaultScreenWidth = 1440, DefaultScreenHeight = 720; // of the layout

// Widths that the design data give a certain device, level by level; without any nothing changes.
void SetResolutionCustomizeData(std::map<OptionData::Graphic, int> widths);
// In the screen's proportions, never wider than the screen.
Vector2 GetResolution(OptionData::Graphic level, Vector2 screen = Window::Size());

void SetFullScreen(); // unless nobody sees the window

float GetAspectRateHW(Vector2 screen = Window::Size()); // 1 on a screen twice as wide as high
float GetCameraFovRate(Vector2 screen = Window::Size()); // by which cameras widen their view on other screens

} // namespace App::ResolutionDefine
