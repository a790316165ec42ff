#include "engine/ui/Selectable.hpp"

#include "engine/Clock.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>

namespace Engine
{

bool Selectable::IsInteractable() const
{
    return Interactable && IsActiveAndEnabled() && Canvas::IsInteractable(GetSceneObject());
}

void Selectable::WhenCreated()
{
    if (!TargetGraphic)
        TargetGraphic = Get<Graphic>();
}

void Selectable::WhenDisabled()
{
    _isPressed = _isInside = false;
    _isShown = false;
}

void Selectable::OnPointerDown(PointerEvent&) { _isPressed = _isInside = true; }
void Selectable::OnPointerUp(PointerEvent&) { _isPressed = false; }
void Selectable::OnPointerEnter(PointerEvent&) { _isInside = true; }
void Selectable::OnPointerExit(PointerEvent&) { _isInside = false; }

void Selectable::AfterFrame()
{
    Graphic* graphic = TargetGraphic;
    if (!graphic)
        return;
    const bool isInteractable = IsInteractable(), isPressed = IsPressed();
    const bool hasLook = graphic->ShowState(!isInteractable ? "disabled"
            : isPressed                                     ? "pressed"
            : IsSelected()                                  ? "selected"
                                                            : "");
    const Colour wanted = (hasLook || (isInteractable && !isPressed) ? Colours.Normal
                                  : isInteractable                   ? Colours.Pressed
                                                                     : Colours.Disabled)
        * Colour{Colours.Multiplier, Colours.Multiplier, Colours.Multiplier, 1};
    if (graphic->StateTint == wanted)
        return;
    const float step = _isShown && Colours.FadeDuration > 0 ? Clock::RealDeltaTime() / Colours.FadeDuration : 1;
    const Colour way = wanted - graphic->StateTint;
    const float farthest = std::max({std::abs(way.R), std::abs(way.G), std::abs(way.B), std::abs(way.A)});
    graphic->StateTint = farthest <= step ? wanted : graphic->StateTint + way * (step / farthest);
    _isShown = true;
}

} // namespace Engine
