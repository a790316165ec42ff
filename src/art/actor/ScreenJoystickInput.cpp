#include "art/actor/ScreenJoystickInput.hpp"

#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/TakeUp.hpp"
#include "ui/input/InputCustom.hpp"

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
void ScreenJoystickInput::SetDisplayCursor(bool isShown) { _joystick->SetDisplayCursor(isShown); }
Vector2 ScreenJoystickInput::GetAxis() const { return _joystick->GetAxis(); }
bool ScreenJoystickInput::IsMultiTouch() { return InputCustom::TouchCount() > 1; }

void ScreenJoystickInput::ForceDragClear()
{
    _dragInfo = {};
    if (_joystick)
        _joystick->Clear();
}

void ScreenJoystickInput::OnPointerDown(PointerEvent& event)
{
    _dragInfo = {}; // of the finger that had the stick: a tap of this one is a tap
    _joystick->MoveTo(event);
    _joystick->OnPointerDown(event);
}

void ScreenJoystickInput::OnBeginDrag(PointerEvent& event)
{
    if (event.Finger == _joystick->GetFinger())
        _dragInfo = {.IsDrag = true};
}

void ScreenJoystickInput::OnDrag(PointerEvent& event)
{
    _joystick->OnDrag(event);
    if (event.Finger == _joystick->GetFinger())
        _dragInfo.IsDrag = true; // also when the drag was cleared on its way: its end is no tap
}

void ScreenJoystickInput::OnPointerUp(PointerEvent& event)
{
    if (event.Finger != _joystick->GetFinger())
        return; // another one has taken the stick over
    _joystick->OnPointerUp(event);
    const StickDrag drag = std::exchange(_dragInfo, {});
    if (!drag.IsDrag)
        ForEachController([&](ActorController& controller) { controller.Tap(event.Position); });
    else if (drag.IsFlick())
        ForEachController([](ActorController& controller) { controller.Flick(); });
    EventSystem::TakeUp(GetSceneObject(), true); // the thumb that steered before this finger came
}

void ScreenJoystickInput::EachFrame()
{
    if (_joystick->GetFinger() < 0)
        EventSystem::TakeUp(GetSceneObject()); // a thumb that waited for the stick
    if (!_dragInfo.Follow(*_joystick, Clock::DeltaTime()))
        return;
    const Vector2 axis = GetAxis();
    float snap = 0;
    if (_directionNum >= 1) // to the nearest of them, counted from the left
    {
        const float between = GetDirectionThreshold();
        const float rest = std::fmod(std::atan2(axis.Y, axis.X) / DegreesToRadians + 180, between);
        snap = rest > between / 2 ? rest - between : rest;
    }
    const Vector3 direction = _joystick->GetDirection(snap);
    ForEachController([&](ActorController& controller) { controller.Drag(axis, direction, _directionNum); });
}

} // namespace App
