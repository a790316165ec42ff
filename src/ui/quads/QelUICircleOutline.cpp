/*
 * Places copies on ellipses of growing size around the graphic, each with more copies than the one
 * inside it.
 */
#include "ui/quads/QelUICircleOutline.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUICircleOutline)

void QelUICircleOutline::Bend(std::vector<PaintQuad>& quads, const CanvasState&)
{
    const size_t count = quads.size();
    // With 2 rings, 4 first samples and an increment of 2, the inner ring has 4 copies at half of
    // EffectSize, the outer one 6 at the full size.
    for (int ring = 1, samples = _firstSample; ring <= _circleCount; ++ring, samples += _sampleIncrement)
    {
        const Vector2 reach = EffectSize * (float(ring) / float(_circleCount));
        const float step = 2 * Pi / float(samples), first = ring % 2 ? step / 2 : 0; // every other ring is turned
        for (int i = 0; i < samples; ++i)
            AddCopy(quads, count,
                {reach.X * std::cos(first + step * float(i)), reach.Y * std::sin(first + step * float(i))});
    }
}

} // namespace App
