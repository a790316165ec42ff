#pragma once
#include "data/queries/lists/FilterParamExtensions.hpp"
#include "data/queries/lists/SortValue.hpp"
#include "engine/Callback.hpp"
#include "engine/SceneObject.hpp"

namespace App
{

// How the player may arrange a list, and where the device keeps that choice. Lists of the same key share it.
struct ListChoice
{
    SortMode SortMode = SortMode::None; // without one there is no button for it
    FilterMode FilterMode = FilterMode::None; // the same; the dialog has no page for it yet
    Text SortKey, FilterKey; // of AppPrefs; without one the choice lasts as long as the list
    SortParam Sort; // until the player has chosen
};

// What a ListBox shows. All but ShowItem may be left out.
template <class T>
struct ListKind
{
    Callback<List<T>()> GetItems; // all there are
    Callback<SortValue(const T&, SortParam::Type)> GetSortValue; // without it they stay in their order
    Callback<bool(const T&, const FilterParam&)> IsFiltering; // whether the filter leaves it out
    Callback<void(const T&, SceneObject*)> ShowItem; // on a cell, which has shown another one before
    Callback<Text(const T&, SortParam::Type)> GetValueText; // for the corner of a ListCell: what it is sorted by
    Callback<bool(const T&)> IsSelected; // marks its ListCell; UpdateCells() when another one is
    Callback<void(const T&)> OnTapItem, OnPressItem; // for cells that are a ListCell
    ListChoice Choice;
    int64_t Capacity = 0; // how many the player can have; 0: no matter
};

} // namespace App
