#pragma once
#include "engine/Maths.hpp"

#include <vector>

namespace Engine
{

// A finger on the screen, or the mouse with its left button.
struct Touch
{
    enum class Phase
    {
        Began,
        Moved,
        Stationary,
        Ended // gone in the next frame
    };
    int Finger = 0; // until it leaves; then another one may get the number
    Phase Is = Phase::Began;
    Vector2 Position; // in pixels of the screen, from the lower left corner
};

// What touches the screen. Whatever reads the device writes here in the input phase.
struct Pointer
{
    static inline bool WentDown = false; // a finger, in this frame
    static inline bool IsDown = false; // any finger
    static inline Vector2 Position; // of the one that moved last
    static inline std::vector<Touch> Touches; // in the order of their coming
};

} // namespace Engine
