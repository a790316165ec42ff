#pragma once
#include "engine/draw/Png.hpp"
#include "engine/Maths.hpp"

#include <string>

namespace Engine
{

// What the game draws into: a window, or the same off screen. Without one the game runs all the same and draws nothing.
namespace Window
{

struct Setting
{
    std::string Title;
    int Width = 1440, Height = 720;
    bool IsHidden = false;
};

bool Open(const Setting& setting);
void Close();
bool IsOpen();
Vector2 Size(); // in pixels; of the setting while none is open
void SetSize(Vector2 size); // as if the player had pulled at its edge
// The part of it, in pixels from the lower left, that no notch or round corner cuts off: all, unless the device says
// more.
Rect SafeArea();
void SetSafeArea(std::optional<Rect> area);
bool IsHidden();
bool IsFullScreen();
void SetFullScreen(bool isFull); // over the whole desktop; what the window was before comes back
bool IsMinimised();
void SetTextPlace(Rect area); // what is written into: an input method shows its choices beside it
void Present();
Bitmap Capture(); // the frame as it was last drawn

} // namespace Window
} // namespace Engine
