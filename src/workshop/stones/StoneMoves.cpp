/*
 * Counts free stones, checks whether a slot takes one, and builds the slot lists to send when a
 * weapon changes. A setting carries all of the weapon's slots, so CreateMagicStoneSetting starts
 * from the present ones and replaces a single entry; CreateTakeOutSetting finds the slot and has
 * it set to 0.
 */
#include "workshop/stones/StoneMoves.hpp"

#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

int64_t GetFreeMagicStoneNum(int64_t magicStoneId)
{
    const Belongings* const belongings = Hub<Belongings>();
    const auto set = belongings->GetEquipMagicStoneDictionary();
    const auto found = set.find(magicStoneId);
    // A stone set nowhere has no entry and counts as 0 in use; with 5 owned and 2 set, 3 are free.
    return belongings->GetMagicStoneData(magicStoneId)->Count - (found == set.end() ? 0 : found->second);
}

bool CheckEquipEnable(int64_t weaponId, int32_t slotIndex, int64_t magicStoneId)
{
    const MasterdataAccessor& master = Master();
    const auto weapon = master.Get<MstWeaponRecord>().Get(weaponId);
    return weapon && TakesMagicStone(GetCanEquipMagicStoneCategoryIds(weapon, slotIndex, master), magicStoneId, master);
}

Ref<MagicStoneSetting> CreateMagicStoneSetting(const WeaponData* weapon, int64_t slotIndex, int64_t magicStoneId)
{
    if (!weapon)
        return nullptr;
    const auto setting = MakeRef<MagicStoneSetting>(
        MagicStoneSetting{.WeaponUniqueIndex = weapon->UniqueIdx, .MagicStoneIds = weapon->MagicStoneIds});
    const auto slots = size_t(GetMagicStoneSlotNum(weapon, Master()));
    if (setting->MagicStoneIds.IsAbsent())
        setting->MagicStoneIds = List<int64_t>::Empty();
    if (setting->MagicStoneIds.size() < slots)
        setting->MagicStoneIds.resize(slots); // the weapon may be older than its places for stones
    // Checked after the list has grown: a weapon with one entry and three slots accepts index 2
    // and refuses 3.
    if (slotIndex < 0 || slotIndex >= int64_t(setting->MagicStoneIds.size()))
        return nullptr;
    setting->MagicStoneIds[size_t(slotIndex)] = magicStoneId;
    return setting;
}

Ref<MagicStoneSetting> CreateTakeOutSetting(const WeaponData* weapon, int64_t magicStoneId)
{
    if (!weapon)
        return nullptr;
    const auto& slots = weapon->MagicStoneIds;
    const auto found = std::ranges::find(slots, magicStoneId);
    // For slots 4, 9, 9 and stone 9 the index is 1, which gives 4, 0, 9: one copy leaves, the
    // other stays.
    return found == slots.end() ? nullptr : CreateMagicStoneSetting(weapon, found - slots.begin(), 0);
}

} // namespace App
