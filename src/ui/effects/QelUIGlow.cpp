/*
 * Sets the glow effect and widens the quad of a plain image, so that there is room around the
 * picture for the light.
 */
#include "ui/effects/QelUIGlow.hpp"

#include "engine/ui/Image.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUIGlow)

void QelUIGlow::Decorate(PaintLook& look, const CanvasState&) const
{
    look.MeetBy(BlendControl);
    if (IsLit())
        look.Effect = PaintLook::Glow{Reach(), GlowColor, GlowIntensive, int(GlowQuality)};
}

void QelUIGlow::Bend(std::vector<PaintQuad>& quads, const CanvasState&)
{
    const auto image = Get<Image>();
    const auto picture = image && image->Fill == Image::FillWay::Whole ? image->GetPicture() : nullptr;
    // Only a single quad has its outer edge at its four corners.
    if (!picture || picture->HasMargins() || quads.size() != 1)
        return;
    auto& corners = quads.front().Corners;
    const Vector2 size = corners[2].Place - corners[0].Place, pixels = corners[2].Pixel - corners[0].Pixel;
    if (pixels.X == 0 || pixels.Y == 0)
        return;
    for (size_t i = 0; i < 4; ++i)
    {
        const Vector2 way = PaintQuad::Sides[i] * 2 - Vector2{1, 1};
        // The step is in pixels of the picture: size 2 at Low reaches 8. Shown at twice its size,
        // the picture moves its corners by 16.
        const Vector2 step{way.X * Reach(), -way.Y * Reach()};
        corners[i].Pixel += step;
        corners[i].Place += Vector2{step.X * size.X / pixels.X, step.Y * size.Y / pixels.Y};
    }
}

} // namespace App
