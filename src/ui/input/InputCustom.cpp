/*
 * Answers whether a button or touch is in a given phase. Button 0 is looked up among the touches,
 * 1 and 2 among the keys, and another number gives false.
 */
#include "ui/input/InputCustom.hpp"

#include "ui/input/TouchUtil.hpp"

namespace App
{

namespace
{

bool Is(int button, Touch::Phase phase)
{
    if (button == 0)
        return TouchUtil::IsExistTouch(phase);
    return (button == 1 || button == 2) && Keyboard::Is(button == 1 ? Key::MouseRight : Key::MouseMiddle, phase);
}

} // namespace

bool InputCustom::GetMouseButton(int button)
{
    // Ended is left out, so a button let go in this frame no longer counts as held.
    return Is(button, Touch::Phase::Began) || Is(button, Touch::Phase::Moved) || Is(button, Touch::Phase::Stationary);
}
bool InputCustom::GetMouseButtonDown(int button) { return Is(button, Touch::Phase::Began); }
bool InputCustom::GetMouseButtonUp(int button) { return Is(button, Touch::Phase::Ended); }

Touch InputCustom::GetTouch(int index)
{
    return index >= 0 && index < TouchCount() ? Pointer::Touches[size_t(index)] : Touch{.Is = Touch::Phase::Ended};
}

} // namespace App
