#pragma once
#include "engine/space/MeshRenderer.hpp"

#include <vector>

namespace Engine
{

// A bright line through points in the world, wherever its object stands.
class PolyLine final : public MeshRenderer
{
public:
    float Width = 0.06f; // metres
    Colour Tint = Colour::Of(0xFFC766);

    void SetPoints(const std::vector<Vector3>& points);

private:
    void Bind(SceneFields& fields) override;
};

} // namespace Engine
