#include "ui/QelButton.hpp"

#include "engine/Clock.hpp"

namespace App
{

void QelButton::Bind(SceneFields& fields)
{
    Button::Bind(fields);
    fields.BindOptional("OnPointerDown, OnPointerUp, OnLongPress", OnPointerDownEvent, OnPointerUpEvent, OnLongPress);
}

void QelButton::WhenDisabled()
{
    Button::WhenDisabled();
    _press = nullptr;
}

void QelButton::OnPointerDown(PointerEvent& event)
{
    if (!IsInteractable())
        return;
    Button::OnPointerDown(event);
    _press = &event;
    _pressedSince = Clock::RealTime();
    OnPointerDownEvent();
}

void QelButton::EachFrame()
{
    if (_press && (_press->IsDragging || !_press->IsEligibleForClick)) // it pulls a list, or has stopped one
        _press = nullptr;
    if (!_press || Clock::RealTime() - _pressedSince < double(OverrideLongPressTime.value_or(LongPressTime)))
        return;
    _press = nullptr;
    if (IsInteractable())
        OnLongPress();
}

void QelButton::OnPointerUp(PointerEvent& event)
{
    _press = nullptr;
    Button::OnPointerUp(event);
    OnPointerUpEvent();
}

void QelButton::OnPointerEnter(PointerEvent& event)
{
    if (!IsInteractable())
        return;
    Button::OnPointerEnter(event);
    OnPointerEnterEvent();
}

void QelButton::OnPointerExit(PointerEvent& event)
{
    _press = nullptr;
    Button::OnPointerExit(event);
    OnPointerExitEvent();
}

} // namespace App
