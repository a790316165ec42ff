#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Pulls the graphic on its object out of shape by its corners.
class QelUIVertexMove final : public CanvasElement
{
public:
    Vector2 VertexTopLeftPos, VertexTopRightPos, VertexBottomLeftPos, VertexBottomRightPos;
    float GradientOffsetVertical = 0, GradientOffsetHorizontal = 0; // -1 … 1
    bool SplitTextGradient = false; // each letter by itself

    bool Bends() const override;
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override;
};

} // namespace App
