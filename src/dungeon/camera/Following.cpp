/*
 * Moves the live view while the player walks, and zooms it. UpdateCameraOffset eases the follow
 * offset towards a place chosen by where the player faces, and asks for the dash zoom or its end.
 * Those requests go through PlayZoom and ResetZoom, whose shared state (_zoom, _isPlayZoom,
 * _currentZoomRate) keeps a request repeated each frame from starting the same tween again.
 */
#include "dungeon/camera/DungeonCamera.hpp"
#include "dungeon/core/FieldEscape.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"

namespace App
{

namespace
{

// How far the side counts, of 0 to 1, for whoever walks so far to it.
float SideShare(float side)
{
    constexpr float least = 0.3f, whole = 0.7f;
    // 0.2 counts as 0, 0.5 as itself and 0.7 as 1, so nearly straight and nearly sideways each get
    // one pure view.
    return side < least ? 0 : side >= whole ? 1 : side;
}

Vector3 OffsetTowards(const DungeonCamera::CameraParam& param, Vector3 forward)
{
    const float side = Vector3(forward.X, 0, forward.Z).Normalized().X;
    const float share = SideShare(std::abs(side));
    // Facing (0.6, 0, 0.8) the share is 0.6: 0.4 of NorthVector plus 0.6 of EastVector.
    return (forward.Z > 0 ? param.NorthVector : param.SouthVector) * (1 - share)
        + (side > 0 ? param.EastVector : param.WestVector) * share;
}

} // namespace

void DungeonCamera::UpdateCameraOffset(DungeonPlayerActor* player)
{
    constexpr float ease = 0.033f; // of the way, a frame
    CameraParam* now = NowCameraParam();
    if (!now || !_nowVirtualCamera || !player || !now->UseMoveAdjust
        || now->CameraBodyType != CameraBodyType::FollowPlayer || now->CameraPointType != CameraPointType::FollowPlayer)
        return;
    // Returns before the offset is touched, so the view rests where it is while the player idles.
    if (player->IsStableIdle())
        return ResetDashZoom();
    const auto escape = Dungeon<FieldEscape>();
    if (player->IsDash() && !(escape && escape->IsDungeonEscape()))
        PlayDashZoom(_dashZoomRate);
    else
        ResetDashZoom();
    const Vector3 goal =
        Quaternion::Euler({0, now->YRotation, 0}) * OffsetTowards(*now, player->GetTransform()->ForwardDirection());
    Vector3& offset = _nowVirtualCamera->FollowOffset;
    // The flag is used up by one jump. Otherwise each frame covers 3.3% of what is left: from 0
    // towards 10 that is 0.33, then about 0.65.
    offset = std::exchange(now->MoveAdjustDirect, false) ? goal : Lerp(offset, goal, ease);
}

// ---- nearer and farther

Handle<Tween> DungeonCamera::MoveFov(float to, float delay, Callback<void()> onComplete)
{
    // The camera is captured by itself, so a tween stays with the one it began on even if the view
    // changes meanwhile.
    const auto set = [camera = _nowVirtualCamera](float fov)
    {
        if (camera)
            camera->FieldOfView = fov;
    };
    return Tween::Go(
        _nowVirtualCamera->FieldOfView, to, 0.5f, {this, set}, {.Delay = delay, .OnComplete = std::move(onComplete)});
}

void DungeonCamera::PlayZoom(float zoomRate)
{
    // A zoom in progress isn't interrupted, and the next must be stronger: after 1.1, another 1.1
    // does nothing until the rate is back at 1.
    if (_isPlayZoom || zoomRate <= _currentZoomRate || !_nowVirtualCamera)
        return;
    if (_zoom)
        _zoom->Kill();
    _currentZoomRate = zoomRate;
    _isPlayZoom = true;
    _zoom = MoveFov(_nowVirtualCamera->FieldOfView / zoomRate, 0.1f, {this, [this] { _isPlayZoom = false; }});
}

void DungeonCamera::ResetZoom(bool force)
{
    const CameraParam* now = NowCameraParam();
    if (!now || !_nowVirtualCamera)
        return;
    const auto finish = [this, fov = now->Fov]
    {
        _isPlayZoom = false;
        _currentZoomRate = 1;
        if (_nowVirtualCamera)
            _nowVirtualCamera->FieldOfView = fov;
    };
    if (force)
    {
        // Stopped first, or the old tween would write over the width that finish sets.
        if (_zoom)
            _zoom->Kill();
        finish();
    }
    else if (!_isPlayZoom && _currentZoomRate > 1 && !_zoom) // it is asked again each frame
        _zoom = MoveFov(now->Fov, 0.01f, {this, finish});
}

void DungeonCamera::PlayDashZoom(float zoomRate)
{
    // A rate above 1 narrows the lens, so it zooms only while wider than the goal; below 1 it is
    // the other way round, and exactly 1 does nothing.
    if (_nowVirtualCamera
        && (zoomRate > 1 ? _nowVirtualCamera->FieldOfView > _dashZoomFov
                         : zoomRate < 1 && _nowVirtualCamera->FieldOfView < _dashZoomFov))
        PlayZoom(zoomRate);
}

void DungeonCamera::ResetDashZoom()
{
    const CameraParam* now = NowCameraParam();
    if (now && _nowVirtualCamera
        && (_dashZoomRate > 1 ? _nowVirtualCamera->FieldOfView < now->Fov
                              : _dashZoomRate < 1 && _nowVirtualCamera->FieldOfView > now->Fov))
        ResetZoom(false);
}

// ---- blows that it feels

void DungeonCamera::GenerateImpulse(float force) { GenerateImpulse(Vector3(0, -force, 0)); }

void DungeonCamera::GenerateImpulse(Vector3 velocity)
{
    // A force of 2 pushes the rig by (0, -0.6, 0).
    constexpr float seconds = 0.6f, share = 0.3f; // a block that falls moves the view by a foot
    if (_brain)
        _brain->Push(velocity * share, seconds);
}

} // namespace App
