#include "engine/ui/CanvasGroup.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(CanvasGroup)

void CanvasGroup::Enter(CanvasState& state)
{
    if (IgnoresParents)
    {
        state.Tint.A = 1;
        state.IsInteractable = state.TakesTouches = true;
    }
    state.Tint.A *= std::clamp(Opacity, 0.0f, 1.0f);
    state.IsInteractable &= IsInteractable;
    state.TakesTouches &= BlocksTouches;
}

} // namespace Engine
