/*
 * Turns a weapon model on its pivot, the parent of the model, a little each frame. Initialize sets
 * the model and the speed, and UpdateIdle does the turning.
 */
#include "gear/information/WeaponInfoModel.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponInfoModel)

void WeaponInfoModel::Initialize(int64_t weaponId)
{
    // Comes first, while the old model still leads to its pivot; on the first call there is none
    // and nothing happens.
    ResetRotate();
    CommonWeaponModel::Initialize(weaponId);
    SetAutoRotate(1, 1);
}

Transform* WeaponInfoModel::Pivot() const
{
    return GetWeaponModel() ? GetWeaponModel()->Parent()->GetTransform() : nullptr;
}

void WeaponInfoModel::SetScale(float scale)
{
    if (Transform* pivot = Pivot())
        pivot->SetLocalScale(One * scale);
}

void WeaponInfoModel::SetAutoRotate(float degreesPerFrame, int direction)
{
    _rotAngle = degreesPerFrame;
    _rotDirection = direction;
}

void WeaponInfoModel::Rotate(float degrees)
{
    if (Transform* pivot = Pivot())
        pivot->SetLocalRotation(pivot->LocalRotation() * Quaternion::AngleAxis(degrees, Up));
}

void WeaponInfoModel::ResetRotate()
{
    if (Transform* pivot = Pivot())
        pivot->SetLocalRotation(_rest);
}

Routine WeaponInfoModel::UpdateWait() { co_yield CommonWeaponModel::UpdateWait(); }

Routine WeaponInfoModel::UpdateIdle()
{
    // Remembered before the first turn, so that ResetRotate has an unturned pose to go back to.
    if (const Transform* pivot = Pivot())
        _rest = pivot->LocalRotation();
    // Waits a frame, then turns: 1 degree with direction 1 makes a full circle in 360 frames, and
    // -1 turns it back.
    for (;; Rotate(_rotAngle * float(_rotDirection)))
        co_yield Frame();
}

} // namespace App
