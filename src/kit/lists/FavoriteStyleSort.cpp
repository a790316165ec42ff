/*
 * Sorts a list of player styles, saves the chosen order under a key that depends on the mode, and
 * in a post-process step sizes the grid to the current list before it reports that sorting has
 * ended.
 */
#include "kit/lists/FavoriteStyleSort.hpp"

#include "data/queries/lists/SortValue.hpp"

namespace App
{

HOVRA_COMPONENT(FavoriteStyleSort)

void FavoriteStyleSort::Initialize(const Handle<QelUIEndlessGrid>& grid, Mode mode)
{
    _sortKey = mode == Mode::Profile ? "FavoriteStyleSortType" : "HomeStyleSortType";
    SortFilter::Initialize(MakeRef<Setting>(Setting{.Mode = SortFilterDialogContent::Mode::Sort,
        .SortParam = MakeRef<SortParam>(SortParam::Load(_sortKey, {SortParam::Type::Index, true})),
        .SortMode = SortMode::FavoriteStyle}));
    PostProcess = {this, [this, grid]
        {
            grid->SetMaxItemCount(int(CurrentList().size()), false);
            OnEndSort();
        }};
}

void FavoriteStyleSort::Sort(const SortParam& sort)
{
    const auto keys = SortParam::GetSortTypes(SortMode::FavoriteStyle);
    // A type outside the FavoriteStyle set leaves the order as it is, but is still saved.
    if (std::ranges::find(keys, sort.SortType) != keys.end())
        SortBy(_currentList, sort.Ascending,
            [&](const auto& style) { return GetSortValue(style, sort.SortType, Master()); });
    sort.Save(_sortKey);
}

} // namespace App
