#include "engine/ui/CanvasElement.hpp"

#include <algorithm>

namespace Engine
{

Rect CanvasState::OnScreen() const
{
    const Vector2 a = Place * Vector2{Area.X, Area.Y}, b = Place * (Vector2{Area.X, Area.Y} + Area.Size());
    return {std::min(a.X, b.X), std::min(a.Y, b.Y), std::abs(a.X - b.X), std::abs(a.Y - b.Y)};
}

Rect CanvasState::Within(const std::optional<Rect>& clip, const Rect& area)
{
    if (!clip)
        return area;
    const float left = std::max(area.X, clip->X), right = std::min(area.X + area.Width, clip->X + clip->Width);
    const float bottom = std::max(area.Y, clip->Y), top = std::min(area.Y + area.Height, clip->Y + clip->Height);
    return {left, bottom, std::max(0.0f, right - left), std::max(0.0f, top - bottom)};
}

} // namespace Engine
