/*
 * Spreads copies evenly over a grid that reaches EffectSize to either side, leaving out the one in
 * the middle.
 */
#include "ui/quads/QelUIBoxOutline.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIBoxOutline)

void QelUIBoxOutline::Bend(std::vector<PaintQuad>& quads, const CanvasState&)
{
    const size_t count = quads.size();
    // Counts of 2 and 1 make 5 × 3 = 15 sets of quads: 14 copies and the graphic itself.
    quads.reserve(count * size_t(2 * _halfSampleCountX + 1) * size_t(2 * _halfSampleCountY + 1));
    const Vector2 step{EffectSize.X / float(_halfSampleCountX), EffectSize.Y / float(_halfSampleCountY)};
    for (int x = -_halfSampleCountX; x <= _halfSampleCountX; ++x)
        for (int y = -_halfSampleCountY; y <= _halfSampleCountY; ++y)
            if (x != 0 || y != 0)
                AddCopy(quads, count, {step.X * float(x), step.Y * float(y)});
}

} // namespace App
