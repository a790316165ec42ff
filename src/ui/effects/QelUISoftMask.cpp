/*
 * Turns the element's screen rectangle into the shift, scale and edge values that SetClipping
 * copies into a look, and narrows the touch area to it.
 */
#include "ui/effects/QelUISoftMask.hpp"

#include "engine/ui/Canvas.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QelUISoftMask)

void QelUISoftMask::Enter(CanvasState& state)
{
    constexpr float HardEdge = 1000;
    const Rect area = state.OnScreen();
    // The least half size of 0.01 keeps the divisions below from dividing by zero.
    const Vector2 middle = area.Centre(), half{std::max(area.Width / 2, 0.01f), std::max(area.Height / 2, 0.01f)};
    const Vector2 edge = Softness * Canvas::Scale();
    _clipping = {.Shift = {-middle.X / half.X, -middle.Y / half.Y},
        .Scale = {1 / half.X, 1 / half.Y},
        .Edge = {edge.X > 0 ? half.X / edge.X : HardEdge, edge.Y > 0 ? half.Y / edge.Y : HardEdge}};
    state.TouchClip = CanvasState::Within(state.TouchClip, area);
}

} // namespace App
