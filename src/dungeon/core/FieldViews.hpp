#pragma once
#include "dungeon/camera/DungeonCamera.hpp"
#include "dungeon/core/FieldBase.hpp"

namespace App
{

// How the field is looked at, and the stick that steers there.
class FieldViews : public virtual FieldBase
{
public:
    DungeonCamera* GetDungeonCamera() const { return _prefabs.DungeonCamera; }
    ScreenJoystickInput* GetScreenJoystickInput() const { return _prefabs.ScreenJoystickInput; }
    CameraLateSetting* GetCameraLateSetting() const { return _prefabs.CameraLateSetting; }
    Camera* GetMiniMapCamera() const { return _prefabs.MiniMapCamera; }
    Camera* GetMainCamera() const;
    Vector2 WorldToScreenPointFromMainCamera(Vector3 worldPos) const;
    float GetCurrentRotationY() const; // degrees

    void SetupDungeonCamera(); // with the views of the map
    void ChangePlayerFollowCamera();
    void CheckCameraRotation(); // stick and small map turn with the view
    void SetBlackCover(bool isShown);
};

} // namespace App
