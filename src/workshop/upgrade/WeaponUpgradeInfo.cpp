/*
 * Shows a weapon's count, maximum and attack in two columns, before and after an upgrade.
 * Initialize previews the next upgrade, while ShowSuccess and ShowFailure show how an attempt
 * ended; all three go through Show, which fills the columns with ShowColumn. The second column is
 * worked out from a copy with a raised count, so the weapon that is passed in stays unchanged.
 */
#include "workshop/upgrade/WeaponUpgradeInfo.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/user/Clone.hpp"
#include "records/master/weapon.hpp"
#include "ui/text/FontSetting.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponUpgradeInfo)

namespace
{

// The count is raised on a clone, as raising it on the weapon itself would change it for everyone
// who shares it.
Ref<WeaponData> GetUpgraded(const Ref<WeaponData>& weapon)
{
    const auto upgraded = Clone(weapon);
    ++upgraded->UpgradeCnt;
    return upgraded;
}

} // namespace

void WeaponUpgradeInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullAfter, _arrow, _weaponTypeIcon, _weaponIcon, _crownName, _weaponName, _upgradeCount,
        _upgradeCountMax, _attackValue, _animation));
}

void WeaponUpgradeInfo::Initialize(const Ref<WeaponData>& weapon)
{
    const auto category = GetCategory(GetWeaponRecord(weapon), Master());
    UIUtil::SetDisplay(_weaponTypeIcon, bool(category));
    if (category)
        _weaponTypeIcon->Initialize(category->Id);
    _weaponIcon->Initialize(nullptr, {.Weapon = weapon});
    _weaponIcon->SetButton(false);
    // A weapon at its maximum has no next state, and the null makes Show leave out the second
    // column.
    Show(weapon, IsMaxUpgradeCnt(weapon, Master()) ? nullptr : GetUpgraded(weapon), true);
    UIUtil::PlaySafe(_animation, "Default");
}

void WeaponUpgradeInfo::ShowSuccess(const Ref<WeaponData>& weapon)
{
    const auto upgraded = GetUpgraded(weapon);
    Show(weapon, upgraded, true);
    // Show has just written the name of the weapon before the upgrade, so this has to come after
    // it.
    UIUtil::SetText(_weaponName, GetWeaponName(upgraded, Master(), false, true));
}

// The same weapon in both columns gives equal numbers, and false takes away the arrows and the
// highlight.
void WeaponUpgradeInfo::ShowFailure(const Ref<WeaponData>& weapon) { Show(weapon, weapon, false); }

void WeaponUpgradeInfo::Show(const WeaponData* before, const WeaponData* after, bool isBetter)
{
    UIUtil::SetText(_crownName, GetCrownName(before, Master()));
    UIUtil::SetText(_weaponName, GetWeaponName(before, Master(), false, true));
    // Without a second column the numbers turn red, as a sign that the limit is reached: "+5" and
    // "/5".
    ShowColumn(0, before, after ? "" : "<color=red>");
    for (const auto& part : _nullAfter)
        UIUtil::SetDisplay(part, after);
    // The labels of the second column keep their old text from here on, but they are hidden.
    if (!after)
        return;
    ShowColumn(1, after, "");
    for (const auto& label : {_upgradeCount[1], _attackValue[1]})
        SetFontMaterial(label, isBetter ? "Status_Up" : "Status_Normal");
    for (const auto& arrow : _arrow)
        UIUtil::SetDisplay(arrow, isBetter);
}

void WeaponUpgradeInfo::ShowColumn(size_t column, const WeaponData* weapon, const std::string& colour)
{
    UIUtil::SetText(_upgradeCount[column], colour + "+" + std::to_string(weapon->UpgradeCnt));
    UIUtil::SetText(_upgradeCountMax[column], colour + "/" + std::to_string(GetCurrentMaxLevel(weapon, Master())));
    UIUtil::SetText(_attackValue[column], colour + std::to_string(GetAttack(weapon, Master())));
}

Routine WeaponUpgradeInfo::WaitForPlayAnimation(std::string name)
{
    return UIUtil::WaitForPlayAnimation(_animation, std::move(name));
}

} // namespace App
