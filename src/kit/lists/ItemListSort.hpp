#pragma once
#include "kit/lists/ItemListEntry.hpp"
#include "kit/lists/SortFilter.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Gear of any kind in a grid of the owner's, to be sorted and filtered. What is alike stands in the order in which it
// came.
class ItemListSort final : public SortFilter<ItemListEntry>
{
public:
    Callback<void()> OnEndSort;

    // The oldest first. The owner then fills OriginalList.
    void Initialize(SortMode sortMode, FilterMode filterMode, const Handle<QelUIEndlessGrid>& grid);
    SortParam::Type GetParamType() const { return _setting->SortParam->SortType; }

private:
    void Filter(const FilterParam* filter) override;
    void Sort(const SortParam& sort) override;
};

} // namespace App
