#pragma once
#include "core/App.hpp"
#include "engine/Keyboard.hpp"

namespace App
{

// The mouse and the fingers as they are now. Buttons: 0 is the left one, which a finger stands for, too; 1 the right, 2
// the middle one.
namespace InputCustom
{

inline Vector2 MousePosition() { return Pointer::Position; } // in pixels from the lower left
bool GetMouseButton(int button); // held
bool GetMouseButtonDown(int button); // since this frame
bool GetMouseButtonUp(int button); // let go in this frame
inline int TouchCount() { return int(Pointer::Touches.size()); }
Touch GetTouch(int index); // one that has just left when there is none

} // namespace InputCustom

namespace InputUtil
{

using InputCustom::GetMouseButton;
using InputCustom::MousePosition;
inline bool GetKeyDown(Key key) { return Keyboard::Is(key, Touch::Phase::Began); } // in this frame

} // namespace InputUtil
} // namespace App
