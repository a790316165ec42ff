/*
 * Notes the AimOffset of the virtual cameras at the start and, while a tween runs, writes that
 * value plus the offset of the way. Shakes therefore never add up.
 */
#include "ui/camera/ShakeController.hpp"

namespace App
{

HOVRA_COMPONENT(ShakeController)

void ShakeController::WhenStarted()
{
    for (const auto& camera : GetSceneObject()->GetAllInChildren<VirtualCamera>(true))
        _cameras.emplace_back(camera, camera->AimOffset);
}

void ShakeController::Shake(float duration, Vector3 strength)
{
    if (_cameras.empty())
        return;
    // Two tweens would write the same offsets in turn.
    if (_shake)
        _shake->Kill();
    _way = ShakeWay({.Strength = strength, .Seconds = duration, .Vibrato = 50});
    SetAim(0);
    _shake = Tween::Go(0.0f, 1.0f, duration, {this, &ShakeController::SetAim}, {.Way = Ease::Linear});
}

void ShakeController::SetAim(float share)
{
    for (const auto& [camera, aim] : _cameras)
        if (camera)
            camera->AimOffset = aim + _way(share);
}

} // namespace App
