/*
 * Lets lists handle an entry alike whichever record it holds. The first record that is set picks
 * the sort value, and the id comes from the one that is there. The filter goes by that id.
 */
#include "kit/lists/ItemListEntry.hpp"

namespace App
{

int64_t ItemListEntry::GetId() const
{
    return FieldOf(Weapon, &WeaponData::UniqueIdx) + FieldOf(Spirit, &SpiritData::UniqueIdx)
        + FieldOf(Accessory, &AccessoryData::UniqueIdx) + FieldOf(MagicStone, &MagicStoneData::MagicStoneId);
}

bool ItemListEntry::IsLocked() const
{
    return FieldOf(Weapon, &WeaponData::IsLock) || FieldOf(Spirit, &SpiritData::IsLock)
        || FieldOf(Accessory, &AccessoryData::IsLock);
}

SortValue GetSortValue(const ItemListEntry& entry, SortParam::Type type, int64_t equippedStones)
{
    const auto& master = Master();
    if (entry.Weapon)
        return GetSortValue(entry.Weapon, type, master);
    if (entry.Spirit)
        return GetSortValue(entry.Spirit, type, master);
    if (entry.Accessory)
        return GetSortValue(entry.Accessory, type, master);
    if (entry.Monolith)
        return GetSortValue(entry.Monolith, type, master);
    return GetSortValue(entry.MagicStone, type, master, equippedStones);
}

void ApplyFilter(List<ItemListEntry>& entries, const FilterParam* filter, FilterCheckSetting setting)
{
    if (!IsChange(filter, nullptr))
        return;
    std::erase_if(entries,
        [&](const ItemListEntry& entry)
        {
            // The one setting serves for all entries in turn, so each record field is written
            // anew, empty ones too; otherwise the last entry's gear would be judged again.
            setting.Weapon = entry.Weapon;
            setting.Style = entry.Style;
            setting.Spirit = entry.Spirit;
            setting.Accessory = entry.Accessory;
            setting.MagicStone = entry.MagicStone;
            // A style adds nothing to GetId and is asked for separately. A monolith has neither,
            // so it stays in.
            return (entry.GetId() > 0 || entry.Style) && IsFiltering(*filter, setting);
        });
}

} // namespace App
