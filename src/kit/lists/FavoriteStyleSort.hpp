#pragma once
#include "kit/lists/SortFilter.hpp"
#include "records/user/chara.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// The styles from which the player chooses who waits at home, or who stands for them before others.
class FavoriteStyleSort final : public SortFilter<Ref<PlayerStyleData>>
{
public:
    enum class Mode
    {
        Home,
        Profile
    };

    Callback<void()> OnEndSort;

    void Initialize(const Handle<QelUIEndlessGrid>& grid, Mode mode); // the owner then fills OriginalList
    SortParam::Type GetParamType() const { return _setting->SortParam->SortType; }

private:
    void Sort(const SortParam& sort) override;

    Text _sortKey;
};

} // namespace App
