#include "engine/ui/Button.hpp"

namespace Engine
{

HOVRA_COMPONENT(Button)

void Button::OnPointerClick(PointerEvent&)
{
    if (IsInteractable())
        OnClick();
}

} // namespace Engine
