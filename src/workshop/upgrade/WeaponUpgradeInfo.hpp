#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/cells/WeaponListItem.hpp"

#include <array>

namespace App
{

// The weapon on the bench, as it is and as one more upgrade would make it.
class WeaponUpgradeInfo final : public QelComponent
{
public:
    void Initialize(const Ref<WeaponData>& weapon);
    void ShowSuccess(const Ref<WeaponData>& weapon); // as it was before
    void ShowFailure(const Ref<WeaponData>& weapon); // nothing has changed

    void PlayAnimation(const std::string& name) { _animation->Restart(name); }
    Routine WaitForPlayAnimation(std::string name);

private:
    using Pair = std::array<Handle<Label>, 2>; // before, after

    void Bind(SceneFields& fields) override;
    void Show(const WeaponData* before, const WeaponData* after, bool isBetter);
    void ShowColumn(size_t column, const WeaponData* weapon, const std::string& colour);

    std::vector<Handle<SceneObject>> _nullAfter; // all that belongs to the second column
    std::vector<Handle<SceneObject>> _arrow;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<WeaponListItem> _weaponIcon;
    Handle<Label> _crownName, _weaponName;
    Pair _upgradeCount, _upgradeCountMax, _attackValue;
    Handle<ClipPlayer> _animation; // "Default", "Pos01Out", "Pos02In", "Pos02Loop", "Pos02Out"
};

} // namespace App
