// What the types of an ItemListBox list, and how they differ otherwise.
#pragma once
#include "kit/lists/ItemListBox.hpp"

namespace App
{

struct ItemListKind
{
    ItemListItem::ItemType ItemType = ItemListItem::ItemType::Remove; // what it lists; Remove for other things
    App::SortMode SortMode = SortMode::None;
    App::FilterMode FilterMode = FilterMode::None;
    Text SortKey, FilterKey; // of AppPrefs

    FilterParam::CheckEventFilterType GetEventFilterType() const;
};

const ItemListKind& GetKind(ItemListBox::Type type);

// All that the setting lets in, "take off" first. The player's filter comes later.
List<ItemListEntry> GetEntries(const ItemListBox::Setting& setting);

bool IsKeptFromDismantling(const WeaponData* weapon); // by its rarity
bool IsKeptFromDismantling(const SpiritData* spirit); // by the one it came with

} // namespace App
