#pragma once
#include "art/models/CommonWeaponModel.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// The weapon in the light of the bench. It goes under the hammer and comes back.
class WeaponUpgradeModel final : public CommonWeaponModel
{
public:
    void PlayAnimation(const std::string& name) { _animation->Restart(name); }
    Routine WaitForPlayAnimation(std::string name);

private:
    void Bind(SceneFields& fields) override;
    Routine UpdateIdle() override;

    Handle<ClipPlayer> _animation; // "Pos01Loop", "Pos01Out", "Pos01ToOut02", "Pos02ToPos01"
};

} // namespace App
