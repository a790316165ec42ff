#pragma once
#include "core/App.hpp"
#include "data/queries/lists/SortParam.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/gear_names.hpp"

#include <algorithm>
#include <tuple>

namespace App
{

// Where something stands in a list. What differs first decides.
struct SortValue
{
    int64_t Front = 0; // the lowest first, whatever the direction: what can't be used stands last, "none" before all
    int64_t Value = 0; // in the list's direction, as the next two
    std::string Name = {};
    int64_t Next = 0;
    int64_t Id = 0; // the lowest first, whatever the direction
};

// Sorts by values that are worked out once for each item.
template <class T, class F>
void SortBy(List<T>& items, bool ascending, F&& getValue)
{
    std::vector<std::pair<SortValue, size_t>> places;
    places.reserve(items.size());
    for (size_t i = 0; i < items.size(); ++i)
        places.emplace_back(getValue(items[i]), i);
    std::ranges::stable_sort(places,
        [ascending](const auto& left, const auto& right)
        {
            const SortValue &a = left.first, &b = right.first;
            const auto directed = [](const SortValue& value) { return std::tie(value.Value, value.Name, value.Next); };
            if (a.Front != b.Front)
                return a.Front < b.Front;
            if (directed(a) != directed(b))
                return ascending ? directed(a) < directed(b) : directed(b) < directed(a);
            return a.Id < b.Id;
        });
    List<T> sorted;
    sorted.reserve(items.size());
    for (const auto& place : places)
        sorted.push_back(std::move(items[place.second]));
    items = std::move(sorted);
}

// ---- what the player's gear is sorted by; none comes first. A key that a kind doesn't know counts for all of it alike

SortValue GetSortValue(const WeaponData* weapon, SortParam::Type type, const MasterdataAccessor& master);
SortValue GetSortValue(const SpiritData* spirit, SortParam::Type type, const MasterdataAccessor& master);
SortValue GetSortValue(const AccessoryData* accessory, SortParam::Type type, const MasterdataAccessor& master);
SortValue GetSortValue(const MonolithData* monolith, SortParam::Type type, const MasterdataAccessor& master);
// Of a stone that is set on so many weapons.
SortValue GetSortValue(
    const MagicStoneData* stone, SortParam::Type type, const MasterdataAccessor& master, int64_t equipped);

// Of a style, by when it came, its rarity or its character's name. Those that can be had in a party stand in front.
SortValue GetSortValue(const PlayerStyleData* style, SortParam::Type type, const MasterdataAccessor& master);

} // namespace App
