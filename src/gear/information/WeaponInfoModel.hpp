#pragma once
#include "art/models/CommonWeaponModel.hpp"

namespace App
{

// A weapon that turns around itself, so that all of it is seen.
class WeaponInfoModel final : public CommonWeaponModel
{
public:
    void Initialize(int64_t weaponId) override;
    void SetScale(float scale);
    void SetAutoRotate(float degreesPerFrame, int direction);
    void Rotate(float degrees);
    void ResetRotate();

private:
    Routine UpdateWait() override;
    Routine UpdateIdle() override;
    Transform* Pivot() const; // its point on the stage; null without a model

    float _rotAngle = 0; // degrees a frame
    int _rotDirection = 1;
    Quaternion _rest; // of the pivot
};

} // namespace App
