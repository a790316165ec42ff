/*
 * Each frame, carries the position and scale of the canvas map over to this object in space, and
 * sets the camera's height to match the screen.
 */
#include "coast/WorldMapGround.hpp"

#include "engine/draw/Window.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapGround)

void WorldMapGround::AfterFrame()
{
    constexpr float UnitsAMetre = 100;
    const float pixelsAMetre = UnitsAMetre * Canvas::Scale();
    const Vector2 middle = Canvas::ToScreen(_map), right = Canvas::ToScreen(_map, {1, 0}), screen = Window::Size();
    // Measured from the middle of the screen, so a map centred there gives 0, 0.
    const Vector2 place = (middle - screen / 2) / pixelsAMetre;
    const float scale = (right - middle).Length() / pixelsAMetre;
    GetTransform()->SetLocalPosition({place.X, place.Y, 0});
    GetTransform()->SetLocalScale({scale, scale, 1});
    _camera->FlatHeight = screen.Y / pixelsAMetre;
}

} // namespace App
