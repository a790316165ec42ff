/*
 * Sorts and filters gear entries for a grid that belongs to someone else. Initialize sets up the
 * base and what follows a sort; Filter refills _currentList from OriginalList, and Sort then
 * arranges whatever is in it.
 */
#include "kit/lists/ItemListSort.hpp"

#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "records/master/common.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"

namespace App
{

HOVRA_COMPONENT(ItemListSort)

namespace
{

using Key = SortParam::Type;

// An element's or a category's number; of a spirit, that of whoever it blesses.
int64_t GetKindValue(const ItemListEntry& entry, Key type)
{
    const auto& master = Master();
    const auto weapon = GetWeaponRecord(entry.Weapon, master);
    const auto spirit = GetSpiritRecord(entry.Spirit, master);
    const auto blessing = spirit ? master.Get<MstSpiritBlessingRecord>().Get(spirit->BlessingId) : nullptr;
    // A weapon and a spirit are not set together, so one part of each sum adds nothing and the
    // other is the answer.
    if (type == Key::WeaponCategory)
        return FieldOf(weapon, &MstWeaponRecord::CategoryId)
            + FieldOf(blessing, &MstSpiritBlessingRecord::TargetWeaponCategoryId);
    const int64_t element = FieldOf(weapon, &MstWeaponRecord::Attribution)
        + FieldOf(blessing, &MstSpiritBlessingRecord::TargetMagicAttributionId);
    return int64_t(
        FieldOf(master.Get<MstMagicAttributionRecord>().Get(element), &MstMagicAttributionRecord::Attribution));
}

} // namespace

void ItemListSort::Initialize(SortMode sortMode, FilterMode filterMode, const Handle<QelUIEndlessGrid>& grid)
{
    SortFilter::Initialize(MakeRef<Setting>(Setting{.Mode = SortFilterDialogContent::Mode::Sort,
        .FilterParam = MakeRef<FilterParam>(),
        .SortParam = MakeRef<SortParam>(Key::Index, true),
        .SortMode = sortMode,
        .FilterMode = filterMode}));
    PostProcess = {this, [this, grid]
        {
            // The grid gets its new count first, so that whoever hears OnEndSort finds it up to
            // date.
            grid->SetMaxItemCount(int(CurrentList().size()), false);
            OnEndSort();
        }};
}

void ItemListSort::Filter(const FilterParam* filter)
{
    // Starts from the full list each time; otherwise a looser filter couldn't bring back what a
    // stricter one dropped.
    _currentList = OriginalList;
    ApplyFilter(_currentList, filter, {.FilterMode = _setting->FilterMode});
}

void ItemListSort::Sort(const SortParam& sort)
{
    using enum SortParam::Type;
    constexpr Key keys[] = {Lv, Hp, Index, Rarity, Attack, Defense, LimitBreak, AddMaxLv, Attribution, WeaponCategory};
    // Any other sort type leaves the list in the order it has.
    if (std::ranges::find(keys, sort.SortType) == std::end(keys))
        return;
    SortBy(_currentList, sort.Ascending,
        [&](const ItemListEntry& entry)
        {
            SortValue value = GetSortValue(entry, sort.SortType, 0);
            if (sort.SortType == Attribution || sort.SortType == WeaponCategory)
                value.Value = GetKindValue(entry, sort.SortType);
            // The id decides between equal values: of two weapons at level 40 with ids 12 and 15,
            // the ids settle the order.
            value.Next = entry.GetId();
            return value;
        });
}

} // namespace App
