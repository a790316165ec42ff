/*
 * Keeps the direction that the offset had at the start and changes only its length, held between 3
 * and 10: a distance of 12 glides to 10.
 */
#include "ui/camera/CameraFollowOffset.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CameraFollowOffset)

void CameraFollowOffset::WhenStarted()
{
    _camera = Get<VirtualCamera>();
    if (_camera)
        _direction = _camera->FollowOffset.Normalized();
}

void CameraFollowOffset::SetDistance(float dist)
{
    if (std::abs(dist - _distance) < 1e-4f)
        return;
    _distance = dist;
    if (!_camera)
        return;
    // Otherwise two glides would write the offset at once.
    if (_glide)
        _glide->Kill();
    _glide = Tween::Go(_camera->FollowOffset, _direction * std::clamp(_distance, Nearest, Farthest), 0.2f,
        {this, &CameraFollowOffset::SetOffset});
}

} // namespace App
