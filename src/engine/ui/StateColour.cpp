/*
 * Overrides the tint of the Graphic beside it from the state of a Selectable among its parents;
 * disabled wins over selected, and otherwise the override is cleared.
 */
#include "engine/ui/StateColour.hpp"

namespace Engine
{

HOVRA_COMPONENT(StateColour)

void StateColour::WhenCreated()
{
    _control = GetSceneObject()->GetInParents<Selectable>();
    _graphic = Get<Graphic>();
}

void StateColour::AfterFrame()
{
    if (!_control || !_graphic)
        return;
    const bool isInteractable = _control->IsInteractable();
    if (!isInteractable || _control->IsSelected())
        _graphic->TintInstead = isInteractable ? Selected : Disabled;
    else
        _graphic->TintInstead.reset();
}

} // namespace Engine
