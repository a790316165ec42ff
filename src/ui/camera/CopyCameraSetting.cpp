/*
 * Copies place, rotation, scale, view angle and clip planes from the base camera each frame while
 * enabled; nothing else about the camera is touched.
 */
#include "ui/camera/CopyCameraSetting.hpp"

#include "engine/FrameLoop.hpp"

namespace App
{

HOVRA_COMPONENT(CopyCameraSetting)

// Later than all that moves cameras, so that no picture lags behind the other.
void CopyCameraSetting::WhenEnabled()
{
    FrameLoop::AddStep(FrameLoop::Phase::Layout, {this, &CopyCameraSetting::Copy});
}
void CopyCameraSetting::WhenDisabled()
{
    FrameLoop::RemoveStep(FrameLoop::Phase::Layout, {this, &CopyCameraSetting::Copy});
}

void CopyCameraSetting::Copy()
{
    const auto camera = Get<Camera>();
    if (!camera || !_baseCamera)
        return;
    const Transform* from = _baseCamera->GetTransform();
    Transform* to = GetTransform();
    to->SetPosition(from->Position());
    to->SetRotation(from->Rotation());
    // Only the scale is copied as a local value, so the parents' scales still count; place and
    // rotation are not local ones.
    to->SetLocalScale(from->LocalScale());
    camera->FieldOfView = _baseCamera->FieldOfView;
    camera->Near = _baseCamera->Near;
    camera->Far = _baseCamera->Far;
}

} // namespace App
