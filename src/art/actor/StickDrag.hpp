#pragma once
#include "art/actor/JoystickCustom.hpp"

#include <algorithm>

namespace App
{

// How a finger has dragged the stick so far, which tells a flick from a push.
struct StickDrag
{
    bool IsDrag = false;
    float PressTime = 0, MaxAxisLength = 0;
    Vector2 LastAxis;

    // Once a frame, also while the finger lies still. True when it, or a key, moves the figures.
    bool Follow(const JoystickCustom& stick, float deltaTime)
    {
        if (!IsDrag)
            return stick.IsDragging() && stick.GetAxis() != Vector2();
        PressTime += std::clamp(deltaTime, 0.0f, 1 / 30.0f);
        LastAxis = stick.GetAxis();
        MaxAxisLength = std::max(MaxAxisLength, LastAxis.Length());
        return MaxAxisLength > 0;
    }
    bool IsFlick() const
    {
        constexpr float longest = 0.2f, weakest = 0.9f; // seconds; of the axis
        return IsDrag && PressTime <= longest && LastAxis.Length() >= weakest;
    }
};

} // namespace App
