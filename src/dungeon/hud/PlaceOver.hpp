#pragma once
#include "engine/camera/Camera.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

// Puts a sign of a canvas over a point of the field, once the camera stands where it will draw from.
inline void PlaceOver(SceneObject* sign, const Camera& camera, Vector3 point)
{
    const Vector3 pixel = camera.ToScreen(point);
    sign->GetTransform()->SetLocalPosition(Vector3(Canvas::ToLocal(sign->Parent(), {pixel.X, pixel.Y})));
}

} // namespace App
