#pragma once
#include "data/queries/lists/SortValue.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"

namespace App
{

// One thing in an ItemListBox. Without any record it stands for "take off".
struct ItemListEntry
{
    Ref<WeaponData> Weapon;
    Ref<PlayerStyleData> Style;
    Ref<SpiritData> Spirit;
    Ref<AccessoryData> Accessory;
    Ref<MonolithData> Monolith;
    Ref<MagicStoneData> MagicStone;

    bool IsSelectable = true; // else it is only shown
    bool CanEquip = false; // a spirit or a stone that suits whoever the list is opened for

    int64_t GetId() const; // by which it is marked: its unique index, of a stone the stone's id
    bool IsLocked() const;
};

SortValue GetSortValue(const ItemListEntry& entry, SortParam::Type type, int64_t equippedStones);
// Drops what the filter hides, but never "take off". The setting tells what the list is for.
void ApplyFilter(List<ItemListEntry>& entries, const FilterParam* filter, FilterCheckSetting setting);

} // namespace App
