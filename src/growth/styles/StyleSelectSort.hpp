#pragma once
#include "kit/cells/StyleSelectListItem.hpp"
#include "kit/lists/SortFilter.hpp"

namespace App
{

// The player's choice of how coats are listed, kept for each kind of list.
class StyleSelectSort final : public SortFilter<Ref<PlayerStyleData>>
{
public:
    using Mode = StyleSelectListItem::Mode;

    void Initialize(Mode mode); // the owner then fills OriginalList
    SortParam::Type GetParamType() const { return _setting->SortParam->SortType; }

    // Who can be had in a party stands in front, whatever the direction. An unknown key changes nothing.
    static void SortImpl(SortParam::Type type, List<Ref<PlayerStyleData>>& styles, bool isAscending, Mode mode);

private:
    void Filter(const FilterParam* filter) override;
    void Sort(const SortParam& sort) override { SortImpl(sort.SortType, _currentList, sort.Ascending, _mode); }
    void Save() override;

    Mode _mode = Mode::ImageSelect;
};

} // namespace App
