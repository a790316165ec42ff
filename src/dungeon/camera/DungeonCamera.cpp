/*
 * Keeps a list of views and makes one of them live. WhenCreated enters the player's view and the
 * rescue view, others come through AddCameraParam, and ChangeVcam sets up the chosen one from its
 * CameraParam, hides the listed cameras and shows the target. _now is the index of the live view
 * in _cameraParams, and -1 before the first change and after DisableNowVirtualCamera; following
 * and zooming back depend on it.
 */
#include "dungeon/camera/DungeonCamera.hpp"

#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonCamera)

void DungeonCamera::CameraParam::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(Vcam));
    fields.BindOptional(NAMED(CameraBodyType, CameraPointType, BodyVector3, PointVector3, Fov, FarClip, YRotation,
        UseMoveAdjust, NorthVector, SouthVector, EastVector, WestVector));
}

void DungeonCamera::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_brain, _defaultVcam));
    fields.BindOptional(NAMED(_rescueVcam));
}

void DungeonCamera::WhenCreated()
{
    CameraParam follow;
    follow.Vcam = _defaultVcam;
    follow.CameraBodyType = CameraBodyType::FollowPlayer;
    follow.CameraPointType = CameraPointType::FollowPlayer;
    follow.BodyVector3 = {0, 10, -15};
    AddCameraParam(follow);
    CameraParam rescue;
    rescue.Vcam = _rescueVcam;
    // A scene without a rescue camera passes null here, which AddCameraParam drops.
    AddCameraParam(rescue);
}

void DungeonCamera::AddCameraParam(const CameraParam& param)
{
    // The first entry for a camera wins; a second one with other settings is dropped.
    if (!param.Vcam || std::ranges::any_of(_cameraParams, [&](const auto& known) { return known.Vcam == param.Vcam; }))
        return;
    param.Vcam->GetSceneObject()->SetActive(false);
    _cameraParams.push_back(param);
    // Done on the stored copy, so that ResetZoom has a real width to go back to.
    if (_cameraParams.back().Fov <= 0)
        _cameraParams.back().Fov = param.Vcam->FieldOfView;
}

DungeonCamera::CameraParam* DungeonCamera::NowCameraParam()
{
    // The pointer holds only until the next AddCameraParam, whose push_back may move the entries.
    return _now < 0 ? nullptr : &_cameraParams[size_t(_now)];
}

void DungeonCamera::ChangeVcam(VirtualCamera* targetVcam)
{
    if (!targetVcam)
        return;
    for (size_t i = 0; i < _cameraParams.size(); ++i)
    {
        const CameraParam& param = _cameraParams[i];
        if (!param.Vcam)
            continue;
        // Setup runs only when the view changes; choosing the live one again keeps the offset it
        // has reached.
        if (param.Vcam == targetVcam && _now != int(i))
        {
            SetupCamera(param);
            _now = int(i);
        }
        param.Vcam->GetSceneObject()->SetActive(false);
    }
    targetVcam->GetSceneObject()->SetActive(true);
    _nowVirtualCamera = targetVcam;
    // The width at which a dash zoom stops: 60 degrees at a rate of 1.1 gives about 54.5.
    _dashZoomFov = targetVcam->FieldOfView / _dashZoomRate;
}

void DungeonCamera::SetupCamera(const CameraParam& param)
{
    const auto events = Dungeon<FieldEvents>();
    DungeonPlayerActor* player = events ? events->PlayerActor : nullptr;
    Transform* place = param.Vcam->GetTransform();
    const Quaternion turn = Quaternion::Euler({0, param.YRotation, 0});
    if (param.CameraBodyType == CameraBodyType::Fixed)
        place->SetPosition(param.BodyVector3);
    else if (player)
    {
        const Vector3 body = player->GetTransform()->Position() + turn * param.BodyVector3;
        // The gaze is worked out without YRotation and then turned by the same angle as the body,
        // so both swing round the player together. With the look point 1 above the player, no
        // PointVector3 and a body of (0, 10, -15), it is (0, -9, 15): forward and down.
        const Vector3 ahead = player->GetLookPos()->GetTransform()->Position() + param.PointVector3
            - (player->GetTransform()->Position() + param.BodyVector3);
        place->SetPosition(body);
        place->SetRotation(turn * Quaternion::LookAt(ahead));
        param.Vcam->FollowOffset = turn * param.BodyVector3;
        param.Vcam->Follow = player->GetSceneObject();
    }
    // A fixed body needs its gaze set here, once towards a point or through LookAt for a player
    // who moves. A following body has its rotation from above.
    if (param.CameraPointType == CameraPointType::Fixed && param.CameraBodyType == CameraBodyType::Fixed)
        place->SetRotation(Quaternion::LookAt(param.PointVector3 - param.BodyVector3));
    else if (param.CameraPointType == CameraPointType::FollowPlayer && param.CameraBodyType == CameraBodyType::Fixed
        && player)
        param.Vcam->LookAt = player->GetLookPos();
}

void DungeonCamera::ChangePlayerFollowCamera()
{
    const auto events = Dungeon<FieldEvents>();
    const CameraParam* usual = events ? events->GetDefaultCameraParam() : nullptr;
    ChangeVcam(usual ? usual->Vcam : _defaultVcam);
}

void DungeonCamera::ChangeRescueCamera(Vector3 pointVec, Vector3 bodyVec)
{
    const auto rescue = std::ranges::find(_cameraParams, _rescueVcam, &CameraParam::Vcam);
    if (!_rescueVcam || rescue == _cameraParams.end())
        return;
    // Gives the view that is left its normal width; the blend time of 0 then makes the change a
    // cut and stays 0 until somebody sets it again. The second ResetZoom acts on the rescue view
    // and gives its lens the 90 degrees.
    ResetZoom(true);
    SetBlendTime(0);
    rescue->BodyVector3 = bodyVec;
    rescue->PointVector3 = pointVec;
    rescue->Fov = 90;
    rescue->UseMoveAdjust = false;
    rescue->MoveAdjustDirect = true;
    ChangeVcam(_rescueVcam);
    ResetZoom(true);
}

void DungeonCamera::SetBlendTime(float seconds)
{
    if (_brain)
        _brain->DefaultBlend.Seconds = seconds;
}

float DungeonCamera::GetDefaultBlendTime() const { return _brain ? _brain->DefaultBlend.Seconds : 0; }
Camera* DungeonCamera::GetMainCamera() const { return _brain ? _brain->Get<Camera>() : nullptr; }

float DungeonCamera::GetCurrentRotationY() const { return _brain ? _brain->GetTransform()->Rotation().ToEuler().Y : 0; }

void DungeonCamera::DisableNowVirtualCamera()
{
    constexpr Vector3 Away{0, 5, -5}; // metres
    if (!_nowVirtualCamera)
        return;
    _nowVirtualCamera->FollowOffset = _nowVirtualCamera->FollowOffset + Away;
    _nowVirtualCamera->Inertia = 0.3f;
    // Without a current view UpdateCameraOffset and ResetZoom return early, so nothing pulls the
    // camera back from its new offset.
    _now = -1;
}

} // namespace App
