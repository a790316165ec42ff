#pragma once
#include "engine/camera/Camera.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

// Puts a sign of a canvas over a point of the field, once the camera stands where it will draw from. What lies behind
// the camera has its sign far off the screen.
inline void PlaceOver(SceneObject* sign, const Camera& camera, Vector3 point)
{
    constexpr Vector2 away{-10000, -10000};
    const Vector3 pixel = camera.ToScreen(point);
    sign->GetTransform()->SetLocalPosition(
        Vector3(pixel.Z > 0 ? Canvas::ToLocal(sign->Parent(), {pixel.X, pixel.Y}) : away));
}

inline void PlaceOver(SceneObject* sign, const Camera* camera, const SceneObject* target) // nothing without any of them
{
    if (sign && camera && target)
        PlaceOver(sign, *camera, target->GetTransform()->Position());
}

} // namespace App
