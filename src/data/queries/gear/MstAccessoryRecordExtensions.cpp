/*
 * Reads ability elements and names for accessories and magic stones: an accessory reaches its
 * elements through the rows of its ability box, while a stone leads straight to a single one.
 */
#include "data/queries/gear/MstAccessoryRecordExtensions.hpp"

#include "data/rules/QueryContext.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"

namespace App
{

List<Ref<const MstAbilityElementRecord>> GetAbilityElementRecords(
    const MstAccessoryRecord* accessory, const MasterdataAccessor& master)
{
    auto elements = List<Ref<const MstAbilityElementRecord>>::Empty();
    if (!accessory)
        return elements;
    // Each row of the box names one element. Rows that lead to no element, or to one whose id is
    // not positive, are left out, so callers need no null test.
    for (const auto& row : master.Get<MstAccessoryAbilityBoxRecord>().Each(accessory->AbilityBoxId))
        if (auto element = GetAbilityElementId(&row, master); element && element->Id > 0)
            elements.push_back(std::move(element));
    return elements;
}

std::string GetDisplayName(const MasterTable<MstMagicStoneRecord>& table, int64_t stoneId)
{
    return FieldOf(table.Get(stoneId), &MstMagicStoneRecord::DisplayName);
}

Ref<const MstAbilityElementRecord> GetAbilityElement(const MstMagicStoneRecord* stone, const MasterdataAccessor& master)
{
    return stone ? master.Get<MstAbilityElementRecord>().Get(stone->Id) : nullptr; // they share the id
}

} // namespace App
