/*
 * Lets two points glide to the places last given to SetPosition, by a share of the remaining way
 * each frame, and turns the first to face the second.
 */
#include "battle/productions/TpsCameraTargetGroup.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "engine/Clock.hpp"

namespace App
{

HOVRA_COMPONENT(TpsCameraTargetGroup)

void TpsCameraTargetGroup::SetPosition(Vector3 owner, bool ownerInstantly, Vector3 target, bool targetInstantly)
{
    // Kept even for an instant move, or AfterFrame would pull the point back to its old goal.
    _ownerPos = owner;
    _targetPos = target;
    if (ownerInstantly)
        _follow->GetTransform()->SetLocalPosition(owner);
    if (targetInstantly)
        _lookat->GetTransform()->SetLocalPosition(target);
}

// Once somebody has acted the view rests.
void TpsCameraTargetGroup::AfterFrame()
{
    if (const auto system = NormalBattleSystem::Instance(); system && system->IsFinishTurn())
        return;
    // Rate 3 and a frame of 0.02 seconds give 6 percent; the cap stops a long frame from
    // overshooting.
    const float share = std::min(Clock::DeltaTime() * AttenRate, 1.0f);
    Transform *follow = _follow->GetTransform(), *lookat = _lookat->GetTransform();
    follow->SetLocalPosition(Lerp(follow->LocalPosition(), _ownerPos, share));
    lookat->SetLocalPosition(Lerp(lookat->LocalPosition(), _targetPos, share));
    if (const Vector3 way = lookat->Position() - follow->Position(); way != Vector3())
        follow->SetRotation(Quaternion::LookAt(way));
}

} // namespace App
