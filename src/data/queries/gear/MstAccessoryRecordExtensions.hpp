// Accessories and magic stones.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/magic_stone_names.hpp"

#include <string>

namespace App
{

// A null accessory gives an empty list, as does a box without usable rows.
List<Ref<const MstAbilityElementRecord>> GetAbilityElementRecords(
    const MstAccessoryRecord* accessory, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// The text is returned by value, so it stays usable apart from the table.
std::string GetDisplayName(const MasterTable<MstMagicStoneRecord>& table, int64_t stoneId);
// Null for a null stone.
Ref<const MstAbilityElementRecord> GetAbilityElement(
    const MstMagicStoneRecord* stone, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
