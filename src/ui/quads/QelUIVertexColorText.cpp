/*
 * Lays a gradient of four colours over a label's letters. Bend skips the rims at the front,
 * measures all letters together and tints them corner by corner, across the whole text or, with
 * SplitTextGradient, across each letter. An object without a Label is left as it is.
 */
#include "ui/quads/QelUIVertexColorText.hpp"

#include "engine/ui/Label.hpp"
#include "ui/quads/QuadArea.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIVertexColorText)

void QelUIVertexColorText::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(ColorTopLeft, ColorTopRight, ColorBottomLeft, ColorBottomRight));
    fields.BindOptional(NAMED(GradientOffsetVertical, GradientOffsetHorizontal, SplitTextGradient, _ignoreColorTags));
}

void QelUIVertexColorText::Bend(std::vector<PaintQuad>& quads, const CanvasState&)
{
    const auto label = Get<Label>();
    if (!label)
        return;
    // Rims come first.
    const auto first =
        std::find_if(quads.begin(), quads.end(), [](const PaintQuad& quad) { return !quad.IsRim && quad.Letter >= 0; });
    // Nothing tests for rims after this, so it relies on their order. Without letters the span is
    // empty and the loop doesn't run.
    const std::span letters(first, quads.end());
    const Rect area = AreaOf(letters);
    const Vector2 offset{
        std::clamp(GradientOffsetHorizontal, -1.0f, 1.0f), std::clamp(GradientOffsetVertical, -1.0f, 1.0f)};
    const auto& characters = label->Layout().Characters;
    for (PaintQuad& letter : letters)
    {
        // A letter whose index lies beyond the layout counts as having no colour of its own.
        if (_ignoreColorTags && size_t(letter.Letter) < characters.size()
            && characters[size_t(letter.Letter)].HasOwnColour)
            continue;
        for (size_t i = 0; i < 4; ++i)
        {
            PaintQuad::Corner& corner = letter.Corners[i];
            // Split letters take the fixed sides of a quad, so the offsets don't affect them.
            const Vector2 share = SplitTextGradient ? PaintQuad::Sides[i] : ShareIn(area, corner.Place) + offset;
            const Colour colour = Between(ColorTopLeft, ColorTopRight, ColorBottomLeft, ColorBottomRight, share);
            // When split, the corner's former tint is dropped, so the label's StateTint is
            // multiplied in here.
            corner.Tint = SplitTextGradient ? colour * label->StateTint : corner.Tint * colour;
        }
    }
}

} // namespace App
