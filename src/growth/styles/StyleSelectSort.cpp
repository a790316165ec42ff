/*
 * Decides which styles a list shows and in what order, and keeps that choice in the preferences.
 * Initialize loads the sort and filter that belong to the mode, Filter copies OriginalList into
 * _currentList and takes out what doesn't fit, and Sort orders that same list in place. Save
 * writes under the keys that Initialize read, since both get them from GetKeys. SortImpl is static
 * and works on the list it is given, so it can be used without the component.
 */
#include "growth/styles/StyleSelectSort.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/lists/SortValue.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/battle.hpp"
#include "records/master/player_style.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(StyleSelectSort)

using Key = SortParam::Type;

namespace
{

struct ListKeys
{
    const char *Sort, *Filter; // of the preferences; null: not kept
};

ListKeys GetKeys(StyleSelectSort::Mode mode)
{
    switch (mode)
    {
    case StyleSelectSort::Mode::AbilityPanel: return {"AbilityPanelStyleSortType", "AbilityPanelStyleFilterType"};
    // These two modes share one pair of keys, so a choice made in one is found again in the other.
    case StyleSelectSort::Mode::RarityBreak:
    case StyleSelectSort::Mode::Recollection: return {"RarityBreakStyleSortType", "RarityBreakStyleFilterType"};
    // Without a filter key, Initialize starts from a new filter and Save leaves the filter out.
    default: return {"FavoriteStyleSortType", nullptr};
    }
}

// Called only for the keys that SortImpl counts as its own. WeaponCategory has no case and is
// answered by the default, so a new key of that group needs a case here or it would be sorted by
// weapon category.
int64_t ValueOf(const PlayerStyleData& style, Key key)
{
    const auto& master = Master();
    const auto record = GetStyleRecord(&style);
    switch (key)
    {
    case Key::Lv: return FieldOf(GetCharaDataByStyleId(style.StyleId), &CharaData::Lv);
    case Key::PanelPoint: return AbilityPanelUtil::GetRemainPoint(style.StyleId);
    case Key::StarOfFate: return GetCurrentStarOfFate(style.StyleId);
    case Key::Attribution:
        return int64_t(FieldOf(GetMagicAttribution(record, master), &MstMagicAttributionRecord::Attribution));
    default: return FieldOf(record, &MstPlayerStyleRecord::WeaponCategoryId);
    }
}

} // namespace

void StyleSelectSort::SortImpl(Key type, List<Ref<PlayerStyleData>>& styles, bool isAscending, Mode mode)
{
    // For shared keys the result of GetSortValue stands as it is. For own keys ValueOf replaces
    // Value alone, and the rest of the result, such as Front, is kept.
    const bool isShared = type == Key::Index || type == Key::Rarity || type == Key::AlphabeticalOrder;
    const bool isOwn = type == Key::Lv || type == Key::PanelPoint || type == Key::StarOfFate || type == Key::Attribution
        || type == Key::WeaponCategory;
    if (isShared || isOwn)
        SortBy(styles, isAscending,
            [&](const Ref<PlayerStyleData>& style)
            {
                SortValue value = GetSortValue(style, type, Master());
                if (isOwn && style)
                    value.Value = ValueOf(*style, type);
                if (mode == Mode::Recollection && style && IsGuest(style))
                    value.Front += 2; // behind whoever stands behind the other door: they have stayed, guests haven't
                return value;
            });
}

void StyleSelectSort::Initialize(Mode mode)
{
    _mode = mode;
    const bool isPanels = mode == Mode::AbilityPanel;
    const auto [sortKey, filterKey] = GetKeys(mode);
    // Null when the mode keeps no filter or when the preferences gave none. A new FilterParam then
    // takes its place, so that the setting has one to filter by and to save.
    auto filter = filterKey ? AppPrefs::GetFilterType(filterKey) : nullptr;
    if (!filter)
        filter = MakeRef<FilterParam>();
    UpdateIsEventBonus(filter, FilterParam::CheckEventFilterType::Character, MstEventTypeEnum::Normal, nullptr);
    SortFilter::Initialize(MakeRef<Setting>(Setting{.Mode = SortFilterDialogContent::Mode::Sort,
        .FilterParam = filter,
        .SortParam = MakeRef<SortParam>(SortParam::Load(sortKey, {Key::Rarity, false})),
        .SortMode = isPanels ? SortMode::AbilityPanel : SortMode::RarityBreak,
        .FilterMode = isPanels ? FilterMode::AbilityPanelCharacter : FilterMode::Character}));
}

void StyleSelectSort::Filter(const FilterParam* filter)
{
    // Each run starts from the full list, so a looser filter brings styles back. A null filter
    // keeps them all.
    _currentList = OriginalList;
    if (filter)
        std::erase_if(_currentList, [&](const auto& style)
            { return IsFiltering(*filter, {.FilterMode = _setting->FilterMode, .Style = style}); });
}

void StyleSelectSort::Save()
{
    const auto [sortKey, filterKey] = GetKeys(_mode);
    _setting->SortParam->Save(sortKey);
    if (filterKey)
        AppPrefs::SetFilterType(filterKey, _setting->FilterParam);
}

} // namespace App
