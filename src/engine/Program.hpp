#pragma once
#include "engine/draw/Png.hpp"

#include <cstdint>
#include <optional>
#include <string>

namespace Engine
{

// Starts the platform layer and runs frames.
namespace Program
{

struct Options
{
    bool IsHeadless = false;
    int64_t Frames = -1; // below 0: until somebody quits
    std::string Capture; // the last frame goes there as PNG
    std::string FirstScene = "Init";
    std::string DataFolder; // in place of the player's own
    int Width = 1440, Height = 720;
};

// The program's result when that's all there is to do: it was asked for help, or there is no such option.
std::optional<int> Parse(int count, const char* const* arguments, Options& options);
bool Start(const Options& options);
void DrawFrame();
Bitmap CaptureFrame(); // as it would be shown now; empty without a window
void StopDrawing(); // and the window closes
bool SaveFrame(const std::string& path); // draws and writes it
int Run(const Options& options); // to the end; the program's result

} // namespace Program
} // namespace Engine
