/*
 * Goes from a weapon to its slot rows, from those to their info rows, and from these to the
 * categories of stone that fit. The functions build on each other in that order, so a rule about
 * slot numbers in the first ones reaches the later ones. TakesMagicStone comes from the other
 * side: it finds a stone's category and holds it against such a list.
 */
#include "data/rules/weapon/WeaponStoneSlots.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace Shared
{

int32_t GetMagicStoneSlotNum(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    const auto slots = GetStoneSlotInfoSetId(weapon, master);
    // Rows numbered 0 don't count as slots.
    return int32_t(std::count_if(slots.begin(), slots.end(), [](const auto& slot) { return slot->SlotNo != 0; }));
}

List<Ref<const MstWeaponStoneSlotInfoSetRecord>> GetWeaponStoneSlotInfoSetRecord(
    const MstWeaponRecord* weapon, int32_t slotIndex, const MasterdataAccessor& master)
{
    auto slots = List<Ref<const MstWeaponStoneSlotInfoSetRecord>>::Empty();
    // The rows number slots from 1, so index 0 finds SlotNo 1. Several rows may carry the same
    // number, hence a list.
    for (const auto& slot : GetStoneSlotInfoSetId(weapon, master))
        if (slot->SlotNo == slotIndex + 1)
            slots.push_back(slot);
    return slots;
}

List<Ref<const MstWeaponStoneSlotInfoRecord>> GetWeaponStoneSlotInfoRecords(
    const MstWeaponRecord* weapon, int32_t slotIndex, const MasterdataAccessor& master)
{
    auto infos = List<Ref<const MstWeaponStoneSlotInfoRecord>>::Empty();
    for (const auto& slot : GetWeaponStoneSlotInfoSetRecord(weapon, slotIndex, master))
        for (const auto& info : master.Get<MstWeaponStoneSlotInfoRecord>().GetSet(slot->SlotInfoId))
            infos.push_back(info);
    return infos;
}

List<int64_t> GetCanEquipMagicStoneCategoryIds(
    const MstWeaponRecord* weapon, int32_t slotIndex, const MasterdataAccessor& master)
{
    List<int64_t> ids = List<int64_t>::Empty();
    // Info rows with the id 0 are passed over. A category of 0 is kept, as TakesMagicStone gives
    // it a meaning.
    for (const auto& info : GetWeaponStoneSlotInfoRecords(weapon, slotIndex, master))
        if (info->Id != 0 && std::find(ids.begin(), ids.end(), info->TargetCategoryId) == ids.end())
            ids.push_back(info->TargetCategoryId);
    return ids;
}

List<int64_t> GetCanEquipMagicStoneCategoryIds(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    List<int64_t> ids = List<int64_t>::Empty();
    // The count serves as the range of indices, so slot numbers have to run from 1 without gaps:
    // three slots are asked for as 0, 1 and 2.
    const int32_t slotNum = GetMagicStoneSlotNum(weapon, master);
    for (int32_t slotIndex = 0; slotIndex < slotNum; ++slotIndex)
        for (const int64_t id : GetCanEquipMagicStoneCategoryIds(weapon, slotIndex, master))
            if (std::find(ids.begin(), ids.end(), id) == ids.end())
                ids.push_back(id);
    return ids;
}

bool TakesMagicStone(const List<int64_t>& categoryIds, int64_t magicStoneId, const MasterdataAccessor& master)
{
    const auto stone = master.Get<MstMagicStoneRecord>().Get(magicStoneId);
    const auto ability = stone ? master.Get<MstAbilityElementRecord>().Get(stone->Id) : nullptr; // of the same id
    const auto category = ability
        ? GetAbilityCategory(GetRecord(master.Get<MstAbilityEffectParamRecord>(), ability->Effect), master)
        : nullptr;
    // The stone needs a known category even where the list names 0; if any lookup above fails, it
    // isn't taken.
    return category
        && std::any_of(
            categoryIds.begin(), categoryIds.end(), [&](int64_t id) { return id == 0 || id == category->Id; });
}

Ref<const MstWeaponLimitBreakBonusRecord> GetRecord(
    const MasterTable<MstWeaponLimitBreakBonusRecord>& table, int64_t rarityId, int32_t step)
{
    return table.Find([&](const auto& row) { return row.RarityId == rarityId && row.Step == step; });
}

} // namespace Shared
