#include "art/actor/ScreenJoystickInput.hpp"

#include "engine/Clock.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(ScreenJoystickInput)

void ScreenJoystickInput::Bind(SceneFields& fields) { fields.Bind(NAMED(_joystick)); }

void ScreenJoystickInput::AddController(ActorController* controller)
{
    RemoveController(nullptr); // those that have gone
    if (controller
        && std::find(_actorControllers.begin(), _actorControllers.end(), controller) == _actorControllers.end())
        _actorControllers.push_back(controller);
}

void ScreenJoystickInput::RemoveController(const ActorController* controller)
{
    std::erase_if(_actorControllers, [controller](const auto& known) { return known == controller; });
}

template <class F>
void ScreenJoystickInput::ForEachController(F&& tell)
{
    for (const auto& controller : std::vector(_actorControllers)) // a tap's handler may change the list
        if (controller)
            tell(*controller);
}

void ScreenJoystickInput::SetAngleOffset(float degrees) { _joystick->AngleOffset = degrees; }
Vector2 ScreenJoystickInput::GetAxis() const { return _joystick->GetAxis(); }

void ScreenJoystickInput::ForceDragClear()
{
    _dragInfo = {};
    if (_joystick)
        _joystick->OnUp();
}

void ScreenJoystickInput::OnPointerDown(PointerEvent& event) { _joystick->OnDown(event); }

void ScreenJoystickInput::OnBeginDrag(PointerEvent& event)
{
    if (event.Finger == _joystick->GetFinger())
        _dragInfo = {.IsDrag = true};
}

void ScreenJoystickInput::OnDrag(PointerEvent& event)
{
    if (event.Finger != _joystick->GetFinger())
        return;
    _joystick->OnDrag(event);
    _dragInfo.IsDrag = true;
}

void ScreenJoystickInput::OnPointerUp(PointerEvent& event)
{
    constexpr float longestFlick = 0.2f, weakestFlick = 0.9f;
    if (event.Finger != _joystick->GetFinger())
        return; // another one has taken the stick over
    _joystick->OnUp();
    const DragInfo drag = std::exchange(_dragInfo, {});
    if (!drag.IsDrag)
        ForEachController([&](ActorController& controller) { controller.Tap(event.Position); });
    else if (drag.PressTime <= longestFlick && drag.LastAxis.Length() >= weakestFlick)
        ForEachController([](ActorController& controller) { controller.Flick(); });
}

void ScreenJoystickInput::EachFrame()
{
    if (!_dragInfo.IsDrag)
        return;
    _dragInfo.PressTime += std::clamp(Clock::DeltaTime(), 0.0f, 1 / 30.0f);
    _dragInfo.LastAxis = GetAxis(); // also of a finger that lies still
    _dragInfo.MaxAxisLength = std::max(_dragInfo.MaxAxisLength, GetAxis().Length());
    if (_dragInfo.MaxAxisLength <= 0)
        return;
    const auto [x, y] = _dragInfo.LastAxis;
    float turn = _joystick->AngleOffset;
    if (_directionNum >= 1) // to the nearest of them, counted from the left
    {
        const float between = GetDirectionThreshold();
        const float rest = std::fmod(std::atan2(y, x) / DegreesToRadians + 180, between);
        turn += rest > between / 2 ? rest - between : rest;
    }
    const Vector3 direction = Quaternion::AngleAxis(turn, Up) * Vector3(x, 0, y);
    ForEachController(
        [&](ActorController& controller) { controller.Drag(_dragInfo.LastAxis, direction, _directionNum); });
}

} // namespace App
