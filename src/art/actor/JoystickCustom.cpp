#include "art/actor/JoystickCustom.hpp"

#include "engine/SceneFields.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

HOVRA_COMPONENT(JoystickCustom)

void JoystickCustom::Bind(SceneFields& fields) { fields.BindOptional(NAMED(_thumb)); }

void JoystickCustom::OnDown(const PointerEvent& event)
{
    _middle = event.Position / Canvas::Scale();
    _isMiddleFixed = false;
    _finger = event.Finger;
    Push({});
}

void JoystickCustom::OnDrag(const PointerEvent& event)
{
    if (event.Finger != _finger)
        return;
    const Vector2 finger = event.Position / Canvas::Scale();
    if (!_isMiddleFixed)
    {
        _isMiddleFixed = (finger - event.PressPosition / Canvas::Scale()).Length() > GetRadius();
        _middle = finger;
    }
    Push(finger - _middle);
}

void JoystickCustom::OnUp()
{
    _finger = -1;
    Push({});
    _axis = {};
}

void JoystickCustom::Push(Vector2 offset)
{
    offset = {std::floor(offset.X), std::floor(offset.Y)};
    if (const float length = offset.Length(); length > GetRadius())
        offset = offset * (GetRadius() / length);
    _offset = offset;
    if (_thumb && _thumb->GetRect())
        _thumb->GetRect()->AnchoredPosition = offset;
}

void JoystickCustom::EachFrame()
{
    constexpr float dead = 0.1f; // so near the middle it isn't pushed
    const auto filter = [this](float offset)
    {
        const float share = GetRadius() > 0 ? offset / GetRadius() : 0;
        return std::copysign(std::max(std::abs(share) - dead, 0.0f) / (1 - dead), share);
    };
    _axis = {filter(_offset.X), filter(_offset.Y)};
}

} // namespace App
