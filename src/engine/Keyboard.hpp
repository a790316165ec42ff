#pragma once
#include "engine/Pointer.hpp"

#include <algorithm>
#include <cstdint>

namespace Engine
{

// Letters and digits have the number of their character.
enum class Key : int32_t
{
    MouseMiddle = 2, // its left button is a finger
    MouseRight = 3,
    Return = 13,
    Escape = 27,
    Space = 32,
    Right = 0x4000004F,
    Left,
    Down,
    Up
};

// The keys that are held, also those of the mouse. While somebody types, they are his.
struct Keyboard
{
    struct Press
    {
        Key What;
        Touch::Phase Is; // never Moved
    };
    static inline std::vector<Press> Presses;

    static bool Is(Key key, Touch::Phase phase)
    {
        return std::any_of(
            Presses.begin(), Presses.end(), [=](const Press& press) { return press.What == key && press.Is == phase; });
    }
    static bool IsDown(Key key) { return Is(key, Touch::Phase::Began) || Is(key, Touch::Phase::Stationary); }
    static float Axis(Key back, Key forth) { return float(IsDown(forth)) - float(IsDown(back)); } // -1 to 1
};

} // namespace Engine
