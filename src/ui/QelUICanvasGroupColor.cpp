#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

HOVRA_COMPONENT(QelUICanvasGroupColor)

void QelUICanvasGroupColor::Enter(CanvasState& state)
{
    state.GroupTint = IsIgnoreParent ? color : state.GroupTint * color;
    state.Emission = IsIgnoreParent ? emission : state.Emission + emission;
}

} // namespace App
