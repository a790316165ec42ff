#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Tints the label on its object from corner to corner; the rims of its letters stay as they are.
class QelUIVertexColorText final : public CanvasElement
{
public:
    Colour ColorTopLeft, ColorTopRight, ColorBottomLeft, ColorBottomRight;
    float GradientOffsetVertical = 0, GradientOffsetHorizontal = 0; // -1 … 1
    bool SplitTextGradient = false; // each letter gets all of the colours, in place of its own

    bool Bends() const override { return true; }
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override;

    bool _ignoreColorTags = false; // letters that have a colour of their own keep it
};

} // namespace App
