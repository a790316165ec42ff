/*
 * Sorts and filters the goods of one exchange. SetExchangeRecord first finds out whether stardust
 * is traded there, and that flag decides the rest: where the sort order comes from, whether a
 * filter applies, which name is compared and where Save keeps the choice. Filter rebuilds the
 * current list from the original, and SortImpl orders a list in place.
 */
#include "shop/exchange/ShopSort.hpp"

#include "engine/ComponentClass.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/chara.hpp"
#include "records/master/shop.hpp"
#include "records/user/chara.hpp"
#include "shop/ShopUtil.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>
#include <tuple>

namespace App
{

HOVRA_COMPONENT(ShopSort)

namespace
{

constexpr const char *SortKey = "ShopSortType", *FilterKey = "ShopFilterType";

std::string_view NameOf(const ShopSort::Item& item, bool isStarDust)
{
    // Stardust goods go by the character's SortName. Without a character the name is empty, which
    // SortImpl moves behind the others.
    if (!isStarDust)
        return item.Name;
    return item.CharaRecord ? std::string_view(item.CharaRecord->SortName) : std::string_view();
}

} // namespace

void ShopSort::Bind(SceneFields& fields)
{
    SortFilter::Bind(fields);
    fields.Bind(NAMED(_filterRoot));
}

void ShopSort::SetExchangeRecord(const Ref<const MstShopExchangeRecord>& record)
{
    _isStarDust = ShopUtil::IsStarDustExchange(record.get(), Master());
    Setting setting{.Mode = SortFilterDialogContent::Mode::Sort, .SortParam = _sortParam, .SortMode = SortMode::Shop};
    if (_isStarDust)
    {
        setting.SortParam = MakeRef<SortParam>(SortParam::Load(SortKey, {SortParam::Type::Identifier, false}));
        setting.FilterMode = FilterMode::Character;
        setting.FilterParam = AppPrefs::GetFilterType(FilterKey);
        // With no stored filter a fresh one is made, as the calls below and Save work on this
        // object.
        if (!setting.FilterParam)
            setting.FilterParam = MakeRef<FilterParam>();
        UpdateIsEventBonus(
            setting.FilterParam, FilterParam::CheckEventFilterType::Character, MstEventTypeEnum::Normal, nullptr);
    }
    Initialize(MakeRef<Setting>(std::move(setting)));
    UIUtil::SetDisplay(_filterRoot, _isStarDust);
}

void ShopSort::Filter(const FilterParam* filter)
{
    // Starts from the full list each time, so that goods left out by an earlier filter can return.
    _currentList = OriginalList;
    if (_isStarDust && filter)
        std::erase_if(_currentList,
            [&](const Item& item)
            {
                const auto style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = item.Id});
                return IsFiltering(*filter, {.FilterMode = FilterMode::Character, .Style = style});
            });
}

void ShopSort::SortImpl(const SortParam& sort, bool isStarDust, List<Item>& items)
{
    using enum SortParam::Type;
    const auto isBefore = [&](const Item& a, const Item& b)
    {
        switch (sort.SortType)
        {
        case Identifier: return std::tie(a.Priority, a.Index) < std::tie(b.Priority, b.Index);
        case ExchangeNeedNum:
            return std::tie(a.NeedNum, a.Priority, a.Index) < std::tie(b.NeedNum, b.Priority, b.Index);
        case AlphabeticalOrder: return std::pair(NameOf(a, isStarDust), a.Id) < std::pair(NameOf(b, isStarDust), b.Id);
        default: return false;
        }
    };
    // Descending order swaps the arguments instead of negating the result. Equal items then
    // compare false both ways, as a sort requires.
    std::ranges::stable_sort(
        items, [&](const Item& a, const Item& b) { return sort.Ascending ? isBefore(a, b) : isBefore(b, a); });
    if (sort.SortType == AlphabeticalOrder)
        std::ranges::stable_partition(items, [&](const Item& item) { return !NameOf(item, isStarDust).empty(); });
    // Done after sorting, so that sold-out goods come last in either direction. Ascending prices 5
    // (sold out), 10 and 20 end up as 10, 20, 5. Being stable, the partition keeps the order
    // within both groups.
    std::ranges::stable_partition(items, [](const Item& item) { return !item.Exchanged; });
}

void ShopSort::Save()
{
    if (!_isStarDust)
    {
        // Kept in memory only; the next ordinary exchange starts from it in SetExchangeRecord.
        _sortParam = _setting->SortParam;
        return;
    }
    _setting->SortParam->Save(SortKey);
    AppPrefs::SetFilterType(FilterKey, _setting->FilterParam);
}

} // namespace App
