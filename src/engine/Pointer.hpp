#pragma once
#include "engine/Maths.hpp"

namespace Engine
{

// The first finger, or the mouse with its left button. Whatever reads the device writes here in the input phase.
struct Pointer
{
    static inline bool WentDown = false; // in this frame
    static inline bool IsDown = false;
    static inline Vector2 Position; // in pixels of the screen, from the lower left corner
};

} // namespace Engine
