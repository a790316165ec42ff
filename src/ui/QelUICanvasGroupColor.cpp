#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

HOVRA_COMPONENT(QelUICanvasGroupColor)

void QelUICanvasGroupColor::Enter(CanvasState& state)
{
    state.GroupTint = IsIgnoreParent ? Tint : state.GroupTint * Tint;
    state.Emission = IsIgnoreParent ? Emission : state.Emission + Emission;
}

} // namespace App
