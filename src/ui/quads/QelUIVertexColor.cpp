/*
 * Multiplies the tints of a graphic's quads by a gradient between four colours. Bend measures the
 * area, cuts quads where the band of change begins and ends, then tints each corner by its share
 * of the area. The cuts must come before the tinting, because colours are set at corners only and
 * a band's edge inside a quad would have none. Rims are neither cut nor tinted.
 */
#include "ui/quads/QelUIVertexColor.hpp"

#include "ui/quads/QuadArea.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIVertexColor)

namespace
{

// Blends all values of a corner and not just its place, so that one part of a cut quad carries on
// where the other ends.
PaintQuad::Corner Middle(const PaintQuad::Corner& a, const PaintQuad::Corner& b, float way)
{
    return {Lerp(a.Place, b.Place, way), Lerp(a.Pixel, b.Pixel, way), Lerp(a.Share, b.Share, way),
        Lerp(a.Tint, b.Tint, way)};
}

// Cuts the quads that reach across a place on one axis, so that a colour can end there. Rims take no colour, and a part
// of one would lie over the letters.
void Cut(std::vector<PaintQuad>& quads, float Vector2::* axis, float at)
{
    using Edges = std::array<std::array<size_t, 2>, 2>; // from the part before the cut to the one behind it
    // Corners count from the lower left by the lower right and upper right to the upper left. So 0
    // and 2 are opposite and give the quad's extent on either axis.
    const Edges edges = axis == &Vector2::X ? Edges{{{0, 1}, {3, 2}}} : Edges{{{0, 3}, {1, 2}}};
    // The count is taken beforehand: appended parts begin at the cut and need no second one.
    for (size_t i = 0, count = quads.size(); i < count; ++i)
    {
        const float from = quads[i].Corners[0].Place.*axis, to = quads[i].Corners[2].Place.*axis;
        // A cut right on an edge is left out, since it would only add a part without any extent.
        if (quads[i].IsRim || at <= from || at >= to)
            continue;
        // Appending may move the storage, so quads[i] is looked up anew below instead of being
        // held by a reference from before.
        PaintQuad& behind = quads.emplace_back(quads[i]);
        for (const auto& [start, end] : edges)
        {
            PaintQuad::Corner& moved = quads[i].Corners[end];
            // For a quad from 10 to 50 and a cut at 20, the new corner lies 0.25 of the way. It
            // ends this part and starts the one behind.
            moved = Middle(quads[i].Corners[start], moved, (at - from) / (to - from));
            behind.Corners[start] = moved;
        }
    }
}

float InBand(float share, float begin, float end)
{
    // Stretches the band over the whole gradient: from 0.25 to 0.75, a share of 0.375 becomes 0.25
    // and 0.1 becomes 0. An empty or reversed band leaves the share as it is.
    return begin < end ? std::clamp((share - begin) / (end - begin), 0.0f, 1.0f) : share;
}

} // namespace

void QelUIVertexColor::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(ColorTopLeft, ColorTopRight, ColorBottomLeft, ColorBottomRight));
    fields.BindOptional(NAMED(GradientOffsetVertical, GradientOffsetHorizontal, GradientBeginVertical,
        GradientEndVertical, GradientBeginHorizontal, GradientEndHorizontal, SplitTextGradient));
}

bool QelUIVertexColor::Bends() const
{
    return ColorTopLeft != Colour() || ColorTopRight != Colour() || ColorBottomLeft != Colour()
        || ColorBottomRight != Colour();
}

void QelUIVertexColor::Bend(std::vector<PaintQuad>& quads, const CanvasState&)
{
    // The pivot belongs to it, too.
    Rect all = AreaOf(quads);
    // Quads from 20 to 120 thus give an area from 0 to 120, and their left edge has a share of 1/6
    // instead of 0.
    const float right = std::max(all.X + all.Width, 0.0f), top = std::max(all.Y + all.Height, 0.0f);
    all.X = std::min(all.X, 0.0f);
    all.Y = std::min(all.Y, 0.0f);
    all.Width = right - all.X;
    all.Height = top - all.Y;

    const auto cut = [&](float Vector2::* axis, float share, float still)
    {
        // At the value of still the band ends with the area itself, so there is nothing to cut.
        if (share != still)
            Cut(quads, axis, Vector2{all.X + all.Width * share, all.Y + all.Height * share}.*axis);
    };
    cut(&Vector2::X, GradientBeginHorizontal, 0);
    cut(&Vector2::X, GradientEndHorizontal, 1);
    cut(&Vector2::Y, GradientBeginVertical, 0);
    cut(&Vector2::Y, GradientEndVertical, 1);

    const Vector2 offset{
        std::clamp(GradientOffsetHorizontal, -1.0f, 1.0f), std::clamp(GradientOffsetVertical, -1.0f, 1.0f)};
    for (PaintQuad& quad : quads)
    {
        if (quad.IsRim)
            continue;
        const Rect area = SplitTextGradient ? AreaOf({&quad, 1}) : all;
        for (PaintQuad::Corner& corner : quad.Corners)
        {
            // The offset can lead out of 0 to 1, as in 0.8 + 0.3; Between clamps whatever InBand
            // passes on.
            const Vector2 share = ShareIn(area, corner.Place) + offset;
            corner.Tint = corner.Tint
                * Between(ColorTopLeft, ColorTopRight, ColorBottomLeft, ColorBottomRight,
                    {InBand(share.X, GradientBeginHorizontal, GradientEndHorizontal),
                        InBand(share.Y, GradientBeginVertical, GradientEndVertical)});
        }
    }
}

} // namespace App
