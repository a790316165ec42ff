/*
 * Follows a weapon's ability box down to the elements it can give: the box id leads to slot rows,
 * a slot to its lots, and a lot to its elements. The starting elements and the colour grade both
 * go down this path through the same two lookups. The SubId order set in
 * GetLotteryAbilityElementRecords therefore decides both which element is the first and which one
 * counts as the best.
 */
#include "data/queries/weapon/MstWeaponAbilityBoxRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/master/weapon.hpp"

namespace App
{

std::map<int64_t, Ref<const MstWeaponLotteryAbilityElementRecord>> GetFixedLotAbilityElementRecord(
    const MasterdataAccessor& master, int64_t boxId)
{
    std::map<int64_t, Ref<const MstWeaponLotteryAbilityElementRecord>> elements;
    for (const auto& slot : master.Get<MstWeaponAbilityBoxRecord>().Each(boxId))
    {
        // Sorted because the lot with the lowest SubId gives the slot its starting element. A slot
        // without lots, or whose first lot has no elements, gets no key in the map.
        const auto lots =
            Sorted(GetLotAbilityElementSetRecords(&slot, master), &MstWeaponLotteryAbilityElementSetRecord::SubId);
        if (lots.empty())
            continue;
        const auto list = GetLotteryAbilityElementRecords(lots.front(), master);
        if (!list.empty())
            elements[slot.SlotId] = list.front();
    }
    return elements;
}

AbilityLots GetLotAbilityElementSetRecords(const MstWeaponAbilityBoxRecord* slot, const MasterdataAccessor& master)
{
    return slot ? master.Get<MstWeaponLotteryAbilityElementSetRecord>().GetSet(slot->LotteryAbilityElementSetId)
                : AbilityLots::Empty();
}

List<Ref<const MstWeaponLotteryAbilityElementRecord>> GetLotteryAbilityElementRecords(
    const MstWeaponLotteryAbilityElementSetRecord* lot, const MasterdataAccessor& master)
{
    if (!lot)
        return List<Ref<const MstWeaponLotteryAbilityElementRecord>>::Empty();
    return Sorted(master.Get<MstWeaponLotteryAbilityElementRecord>().GetSet(lot->LotteryAbilityElementId),
        &MstWeaponLotteryAbilityElementRecord::SubId);
}

std::vector<AbilityLots> GetWeaponLotteryAbilityElementSet(
    const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    // A slot without lots still adds an empty entry, so positions follow the order of SlotId,
    // though they need not equal it.
    std::vector<AbilityLots> lots;
    if (weapon)
        for (const auto& slot : Sorted(master.Get<MstWeaponAbilityBoxRecord>().GetSet(weapon->AbilityBoxId),
                 &MstWeaponAbilityBoxRecord::SlotId))
            lots.push_back(GetLotAbilityElementSetRecords(slot, master));
    return lots;
}

ColorGrade GetAbilityElementColorGrade(
    const MstWeaponRecord* weapon, const MasterdataAccessor& master, int64_t slotId, int64_t abilityElementId)
{
    // A null weapon matches no row; the slot is then null, the lots are empty and the answer is
    // Grade1.
    const auto slot = master.Get<MstWeaponAbilityBoxRecord>().Find(
        [&](const auto& row) { return weapon && row.Id == weapon->AbilityBoxId && row.SlotId == slotId; });
    for (const auto& lot : GetLotAbilityElementSetRecords(slot, master))
    {
        const auto list = GetLotteryAbilityElementRecords(lot, master);
        for (size_t i = 0; i < list.size(); ++i)
        {
            if (list[i]->AbilityElementId != abilityElementId)
                continue;
            // Counts the elements after the match: in a list of five, index 4 gives 0 and Grade3,
            // index 3 gives 1 and Grade2, the others Grade1. The sole element of a list is Grade3.
            const size_t better = list.size() - 1 - i;
            return better == 0 ? ColorGrade::Grade3 : better == 1 ? ColorGrade::Grade2 : ColorGrade::Grade1;
        }
    }
    return ColorGrade::Grade1;
}

} // namespace App
