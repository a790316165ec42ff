/*
 * When the pointer is let go, looks from the camera through its pixel as far as the far distance
 * and reports one object or a blank tap. Without a camera neither callback runs.
 */
#include "ui/input/Screen3DTouch.hpp"

#include "ui/input/TouchUtil.hpp"

namespace App
{

HOVRA_COMPONENT(Screen3DTouch)

void Screen3DTouch::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_camera, _hitPriority, _raycastLayerMask, OnClickHit, OnClickBlank));
}

void Screen3DTouch::SetCamera(Camera* camera)
{
    // Null is ignored, so the camera before it stays in use.
    if (camera)
        _camera = camera;
}

void Screen3DTouch::OnPointerUp(PointerEvent& event)
{
    if (!_camera)
        return;
    const auto hits = TouchUtil::FindInSpace(*_camera, event.Position, _camera->Far, _raycastLayerMask);
    if (hits.empty())
        return OnClickBlank();
    const auto furthest = std::max_element(
        hits.begin(), hits.end(), [](const Touches::Hit& a, const Touches::Hit& b) { return a.Distance < b.Distance; });
    OnClickHit((_hitPriority == HitPriority::Near ? hits.front() : *furthest).What->GetSceneObject());
}

} // namespace App
