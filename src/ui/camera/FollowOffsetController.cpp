/*
 * Eases the follow offset toward a mix of two offsets chosen by height.
 */
#include "ui/camera/FollowOffsetController.hpp"

#include "engine/Clock.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(FollowOffsetController)

void FollowOffsetController::SetLookAtPosition(Vector3 pos)
{
    // A height of 17 gives (17 - 2) / 30 = 0.5, halfway.
    _value = Lerp(_offsetA, _offsetB, std::clamp((pos.Y - LowestLook) / LookRange, 0.0f, 1.0f));
}

void FollowOffsetController::EachFrame()
{
    // The cap keeps a long frame from overshooting.
    if (_camera && _value)
        _camera->FollowOffset = Lerp(_camera->FollowOffset, *_value, std::min(1.0f, Clock::DeltaTime() * AttenRate));
}

} // namespace App
