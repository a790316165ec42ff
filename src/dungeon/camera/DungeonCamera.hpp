#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/CameraRig.hpp"
#include "engine/Tween.hpp"

namespace App
{

class DungeonPlayerActor;

// Which way the field is looked at: the views of the map and two of its own, each with a virtual camera that is shown
// while it is live.
class DungeonCamera final : public QelComponent
{
public:
    enum class CameraBodyType : int32_t // where it stands
    {
        Fixed,
        FollowPlayer
    };
    enum class CameraPointType : int32_t // where it looks
    {
        Fixed,
        FollowPlayer
    };

    struct CameraParam
    {
        Handle<VirtualCamera> Vcam;
        DungeonCamera::CameraBodyType CameraBodyType{};
        DungeonCamera::CameraPointType CameraPointType{};
        Vector3 BodyVector3, PointVector3; // from the player, or in the world
        float Fov = 0; // degrees; 0: the lens's own
        float FarClip = 80;
        float YRotation = 0; // degrees
        bool UseMoveAdjust = false; // leans towards where the player walks
        bool MoveAdjustDirect = false; // at once, the next time
        Vector3 NorthVector, SouthVector, EastVector, WestVector; // where it stands while the player walks there

        void Bind(SceneFields& fields);
    };

    // ---- which view

    void AddCameraParam(const CameraParam& param); // each virtual camera once
    void ChangeVcam(VirtualCamera* targetVcam);
    void ChangePlayerFollowCamera();
    void ChangeRescueCamera(Vector3 pointVec, Vector3 bodyVec);
    void SetBlendTime(float seconds);
    float GetDefaultBlendTime() const;
    VirtualCamera* GetNowVirtualCamera() const { return _nowVirtualCamera; }
    Camera* GetMainCamera() const;
    float GetCurrentRotationY() const; // degrees
    void DisableNowVirtualCamera(); // it draws back from whoever leaves

    // ---- how it moves: Following.cpp

    void UpdateCameraOffset(DungeonPlayerActor* player); // once a frame
    void PlayZoom(float zoomRate);
    void ResetZoom(bool force);
    void PlayDashZoom(float zoomRate);
    void ResetDashZoom();
    void GenerateImpulse(float force);
    void GenerateImpulse(Vector3 velocity);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetupCamera(const CameraParam& param);
    CameraParam* NowCameraParam(); // none before the first change
    Handle<Tween> MoveFov(float to, float delay, Callback<void()> onComplete);

    Handle<CameraRig> _brain;
    Handle<VirtualCamera> _defaultVcam, _rescueVcam;
    std::vector<CameraParam> _cameraParams;
    Handle<VirtualCamera> _nowVirtualCamera;
    int _now = -1; // of the views
    float _currentZoomRate = 1, _dashZoomFov = 0, _dashZoomRate = 1.1f;
    Handle<Tween> _zoom; // in or out
    bool _isPlayZoom = false; // in
};

} // namespace App
