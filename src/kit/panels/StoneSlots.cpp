/*
 * Fills a fixed set of rows with the magic stone slots of a weapon, hiding the rows beyond its
 * slot count.
 */
#include "kit/panels/StoneSlots.hpp"

#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void ShowStoneSlots(const std::vector<Handle<MagicStoneAbilityItem>>& rows, const WeaponData& weapon,
    const Callback<void(int32_t slotIndex)>& onClick)
{
    const auto& master = Master();
    const auto record = GetWeaponRecord(&weapon);
    const int32_t count = Shared::GetMagicStoneSlotNum(record, master);
    for (int32_t slot = 0; slot < int32_t(rows.size()); ++slot)
    {
        const auto& row = rows[size_t(slot)];
        // With five rows and a count of three, slots 0 to 2 are set up and rows 3 and 4 are hidden
        // without being set up. If the count is higher than the number of rows, the extra slots
        // are not shown.
        UIUtil::SetDisplay(row, slot < count);
        if (slot < count)
            row->Setup({.SlotIndex = slot,
                .MagicStoneId = GetMagicStoneId(&weapon, slot),
                .TouchEnable = bool(onClick),
                .TargetCategoryIds = GetCanEquipMagicStoneCategoryIds(record, slot, master),
                .OnClick = onClick});
    }
}

} // namespace App
