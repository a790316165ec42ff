#pragma once
#include "core/App.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ground/Touches.hpp"
#include "engine/Pointer.hpp"

namespace App::TouchUtil
{

inline std::vector<Touch> GetTouch() { return Pointer::Touches; }
inline bool IsExistTouch(Touch::Phase phase)
{
    return std::any_of(
        Pointer::Touches.begin(), Pointer::Touches.end(), [phase](const Touch& touch) { return touch.Is == phase; });
}

// All that lies in space below a place of the screen, the nearest first.
inline std::vector<Touches::Hit> FindInSpace(
    const Camera& camera, Vector2 pixel, float length, uint32_t layers = Touches::AllLayers)
{
    return Touches::Cast(ConvexBody::Point(camera.ToWorld(pixel)), camera.WayThrough(pixel), length, layers);
}

} // namespace App::TouchUtil
