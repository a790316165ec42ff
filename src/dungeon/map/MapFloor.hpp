#pragma once
#include "core/App.hpp"
#include "engine/space/MeshRenderer.hpp"

namespace App
{

// A piece of floor as the small map draws it. Whoever shows the field leaves its layer out.
class MapFloor final : public MeshRenderer
{
public:
    std::vector<Rect> Rows; // in cells: x, y, width, height
    float Height = 0; // metres
    Colour Tone; // whatever the light is

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
};

} // namespace App
