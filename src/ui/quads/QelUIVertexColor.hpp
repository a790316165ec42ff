#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Tints the graphic on its object from corner to corner; the rims of letters stay as they are.
class QelUIVertexColor final : public CanvasElement
{
public:
    Colour ColorTopLeft, ColorTopRight, ColorBottomLeft, ColorBottomRight;
    float GradientOffsetVertical = 0, GradientOffsetHorizontal = 0; // -1 … 1
    // Where the colours change; before and behind it they stay as they are. From 0 to 1.
    float GradientBeginVertical = 0, GradientEndVertical = 1;
    float GradientBeginHorizontal = 0, GradientEndHorizontal = 1;
    bool SplitTextGradient = false; // each letter gets all of the colours

    bool Bends() const override;
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override;
};

} // namespace App
