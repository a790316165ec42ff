#pragma once
#include "base/Enum.hpp"
#include "core/App.hpp"

namespace App
{

// Where things gather in the room that they have.
enum class ChildAlignment
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};

} // namespace App

ENUM_MEMBERS(App::ChildAlignment, {"UpperLeft", 0}, {"UpperCenter", 1}, {"UpperRight", 2}, {"MiddleLeft", 3},
    {"MiddleCenter", 4}, {"MiddleRight", 5}, {"LowerLeft", 6}, {"LowerCenter", 7}, {"LowerRight", 8});
