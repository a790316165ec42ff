/*
 * Scales a camera's field of view by the screen's rate, at creation and, if switched on, in each
 * Look phase. It remembers the angle it wrote, so that its own result isn't scaled again.
 */
#include "ui/camera/CameraLateSetting.hpp"

#include "core/define/ResolutionDefine.hpp"
#include "engine/FrameLoop.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CameraLateSetting)

Handle<Camera> CameraLateSetting::GetCamera()
{
    if (!_camera)
        _camera = Get<Camera>();
    return _camera;
}

float CameraLateSetting::AdjustFov(float baseFov) const { return baseFov * ResolutionDefine::GetCameraFovRate(); }

void CameraLateSetting::SetFov()
{
    const auto camera = GetCamera();
    if (!camera)
        return;
    // Any angle but the last one written here is a new base. At a rate of 1.2, 50 becomes 60; the
    // next call finds 60 and still scales 50.
    if (camera->FieldOfView != _ownFov)
        _baseFov = camera->FieldOfView;
    camera->FieldOfView = _ownFov = std::clamp(AdjustFov(_baseFov), FovMin, FovMax);
}

void CameraLateSetting::SetFar()
{
    if (const auto camera = GetCamera(); camera && AdjustFar(_initFar) > _initFar)
        camera->Far = AdjustFar(_initFar);
}

void CameraLateSetting::WhenCreated()
{
    if (const auto camera = GetCamera())
        _initFar = camera->Far;
    if (_manualUpdate)
        return;
    SetFov();
    SetFar();
}

void CameraLateSetting::WhenEnabled()
{
    FrameLoop::AddStep(FrameLoop::Phase::Look, {this, &CameraLateSetting::LateUpdate});
}
void CameraLateSetting::WhenDisabled()
{
    FrameLoop::RemoveStep(FrameLoop::Phase::Look, {this, &CameraLateSetting::LateUpdate});
}

void CameraLateSetting::LateUpdate()
{
    if (!_manualUpdate && _enableLateUpdate)
        SetFov();
    // Listeners are told in manual mode too, and after the angle is set.
    OnLateUpdate();
}

} // namespace App
