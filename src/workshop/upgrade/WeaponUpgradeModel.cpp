/*
 * Adds clips to the common weapon model, which are either started or waited for by name.
 */
#include "workshop/upgrade/WeaponUpgradeModel.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponUpgradeModel)

void WeaponUpgradeModel::Bind(SceneFields& fields)
{
    // Without this call the base's own fields would stay unbound.
    CommonWeaponModel::Bind(fields);
    fields.Bind(NAMED(_animation));
}

Routine WeaponUpgradeModel::UpdateIdle()
{
    UIUtil::PlaySafe(_animation, "Pos01Loop");
    co_return;
}

Routine WeaponUpgradeModel::WaitForPlayAnimation(std::string name)
{
    return UIUtil::WaitForPlayAnimation(_animation, std::move(name));
}

} // namespace App
