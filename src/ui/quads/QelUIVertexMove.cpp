/*
 * Moves each corner of a graphic's quads by a blend of four shifts, weighted by its place in the
 * whole area or in its own quad.
 */
#include "ui/quads/QelUIVertexMove.hpp"

#include "ui/quads/QuadArea.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIVertexMove)

void QelUIVertexMove::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(VertexTopLeftPos, VertexTopRightPos, VertexBottomLeftPos, VertexBottomRightPos));
    fields.BindOptional(NAMED(GradientOffsetVertical, GradientOffsetHorizontal, SplitTextGradient));
}

bool QelUIVertexMove::Bends() const
{
    return VertexTopLeftPos != Vector2() || VertexTopRightPos != Vector2() || VertexBottomLeftPos != Vector2()
        || VertexBottomRightPos != Vector2();
}

void QelUIVertexMove::Bend(std::vector<PaintQuad>& quads, const CanvasState&)
{
    // Measured before anything moves, or the shares of later quads would depend on the shifts of
    // earlier ones.
    const Rect all = AreaOf(quads);
    const Vector2 offset{
        std::clamp(GradientOffsetHorizontal, -1.0f, 1.0f), std::clamp(GradientOffsetVertical, -1.0f, 1.0f)};
    for (PaintQuad& quad : quads)
    {
        const Rect area = SplitTextGradient ? AreaOf({&quad, 1}) : all;
        // With only VertexTopRightPos set, to {10, 0}, and no offset, a corner at the area's upper
        // right moves by 10, one in its middle by 2.5 and one at the lower left not at all.
        for (PaintQuad::Corner& corner : quad.Corners)
            corner.Place += Between(VertexTopLeftPos, VertexTopRightPos, VertexBottomLeftPos, VertexBottomRightPos,
                ShareIn(area, corner.Place) + offset);
    }
}

} // namespace App
