#include "art/camera/FovController.hpp"

#include "art/ArtHooks.hpp"
#include "engine/Clock.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(FovController)

void FovController::EachFrame()
{
    if (!_camera || !_character || _character->Group != ActorGroup::Player)
        return;
    const float target = ArtHooks::IsLockOnDefeated(_character) ? DefeatFoV : FoV;
    _camera->FieldOfView = Lerp(_camera->FieldOfView, target, std::min(1.0f, Clock::DeltaTime() * FoVAttenRate));
}

} // namespace App
