/*
 * Builds a dialog with the bonuses of a weapon's limit break steps. MakeSetting carries only the
 * weapon's index, and Initialize looks the weapon up when the content is filled.
 */
#include "gear/information/WeaponInfoLimitBreakBonusDialogContent.hpp"

#include "core/Message.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponInfoLimitBreakBonusDialogContent)

Ref<Dialog::Setting> WeaponInfoLimitBreakBonusDialogContent::MakeSetting(int64_t weaponIdx)
{
    const auto setting = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::WeaponCustomLimitBreak), "gear/WeaponInfoLimitBreakBonusDialogContent");
    setting->InitializeContent<WeaponInfoLimitBreakBonusDialogContent>(weaponIdx);
    return setting;
}

void WeaponInfoLimitBreakBonusDialogContent::Initialize(int64_t weaponIdx)
{
    const auto weapon = GetWeaponData(QueryContext().User(), weaponIdx);
    // An index that finds no weapon shows the empty note and makes no rows.
    UIUtil::SetDisplay(_empty, !weapon);
    // One row for each step from 1 to 5, whatever step the weapon has reached.
    if (weapon)
        _itemList.Show(_row, _contentRoot, std::array{1, 2, 3, 4, 5},
            [&weapon](auto* row, int step) { row->Initialize(weapon, step); });
}

} // namespace App
