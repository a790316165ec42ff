/*
 * Passes the view of the field on to the widgets that depend on it. The map gives the camera its
 * backdrop and its extra views, and the camera's rotation turns the stick and the small map.
 * Missing parts are tolerated throughout.
 */
#include "dungeon/core/FieldViews.hpp"

#include "art/actor/ScreenJoystickInput.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/minimap/DungeonMiniMapView.hpp"
#include "engine/space/Daylight.hpp"

namespace App
{

Camera* FieldViews::GetMainCamera() const { return GetDungeonCamera() ? GetDungeonCamera()->GetMainCamera() : nullptr; }

Vector2 FieldViews::WorldToScreenPointFromMainCamera(Vector3 worldPos) const
{
    // Without a camera the result is (0, 0), which a caller can't tell from a real point there.
    // Depth is dropped.
    const Camera* camera = GetMainCamera();
    const Vector3 point = camera ? camera->ToScreen(worldPos) : Vector3();
    return {point.X, point.Y};
}

float FieldViews::GetCurrentRotationY() const
{
    return GetDungeonCamera() ? GetDungeonCamera()->GetCurrentRotationY() : 0;
}

void FieldViews::SetupDungeonCamera()
{
    if (!GetDungeonCamera() || !_dungeonMap)
        return;
    // A map without a backdrop leaves the camera's picture and background colour untouched, while
    // its views are still added below.
    if (Camera* camera = GetMainCamera(); camera && !_dungeonMap->Backdrop.empty())
    {
        camera->Backdrop = _dungeonMap->Backdrop;
        camera->Background = Daylight::Now().Haze; // between the picture and the land
    }
    for (const auto& view : _dungeonMap->VcameraArray)
        GetDungeonCamera()->AddCameraParam(view);
}

void FieldViews::ChangePlayerFollowCamera() { Tell(_prefabs.DungeonCamera, &DungeonCamera::ChangePlayerFollowCamera); }

void FieldViews::CheckCameraRotation()
{
    Tell(_prefabs.ScreenJoystickInput, &ScreenJoystickInput::SetAngleOffset, GetCurrentRotationY());
    Tell(_prefabs.MiniMapView, &DungeonMiniMapView::SetMapRotationY, GetCurrentRotationY());
}

void FieldViews::SetBlackCover(bool isShown) { Tell(_prefabs.BlackCover, &SceneObject::SetActive, isShown); }

} // namespace App
