#include "engine/ui/RectMask.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(RectMask)

void RectMask::Enter(CanvasState& state)
{
    const Rect& area = state.Area;
    const Vector2 a = state.Place * Vector2{area.X, area.Y};
    const Vector2 b = state.Place * Vector2{area.X + area.Width, area.Y + area.Height};
    float left = std::min(a.X, b.X), right = std::max(a.X, b.X), bottom = std::min(a.Y, b.Y), top = std::max(a.Y, b.Y);
    if (state.Clip)
    {
        left = std::max(left, state.Clip->X);
        right = std::min(right, state.Clip->X + state.Clip->Width);
        bottom = std::max(bottom, state.Clip->Y);
        top = std::min(top, state.Clip->Y + state.Clip->Height);
    }
    state.Clip = {left, bottom, std::max(0.0f, right - left), std::max(0.0f, top - bottom)};
}

} // namespace Engine
