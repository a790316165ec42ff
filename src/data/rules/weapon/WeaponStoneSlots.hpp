// Which magic stones a weapon takes. Slots are counted from 0.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/weapon_names.hpp"

namespace Shared
{

int32_t GetMagicStoneSlotNum(const MstWeaponRecord* weapon, const MasterdataAccessor& master);
List<Ref<const MstWeaponStoneSlotInfoSetRecord>> GetWeaponStoneSlotInfoSetRecord(
    const MstWeaponRecord* weapon, int32_t slotIndex, const MasterdataAccessor& master);
List<Ref<const MstWeaponStoneSlotInfoRecord>> GetWeaponStoneSlotInfoRecords(
    const MstWeaponRecord* weapon, int32_t slotIndex, const MasterdataAccessor& master);

// Each category once, in the order in which they appear: of one slot, or of all.
List<int64_t> GetCanEquipMagicStoneCategoryIds(
    const MstWeaponRecord* weapon, int32_t slotIndex, const MasterdataAccessor& master);
List<int64_t> GetCanEquipMagicStoneCategoryIds(const MstWeaponRecord* weapon, const MasterdataAccessor& master);

// Whether a place for such categories takes the stone. One that names 0 takes any.
bool TakesMagicStone(const List<int64_t>& categoryIds, int64_t magicStoneId, const MasterdataAccessor& master);

Ref<const MstWeaponLimitBreakBonusRecord> GetRecord(
    const MasterTable<MstWeaponLimitBreakBonusRecord>& table, int64_t rarityId, int32_t step);

} // namespace Shared
