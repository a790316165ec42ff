/*
 * Shows the player's styles in an endless grid and hands taps on them to whoever set it up.
 * Refresh gathers the styles for the mode into OriginalList and starts the sorter, and ShowItems,
 * hooked in as its PostProcess, tells the grid how many are left. The grid fills its cells through
 * OnUpdateItem, which reads CurrentList by index. The grid's count and that list must therefore
 * agree whenever cells are updated.
 */
#include "growth/styles/StyleSelectList.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "records/master/player_style.hpp"

namespace App
{

HOVRA_COMPONENT(StyleSelectList)

namespace
{

// A star can be paid for only while the shop has what it takes: the way to join, and for the highest ones the points.
bool IsRarityBreakOpen(const PlayerStyleData* style)
{
    const auto& master = Master();
    const Time now = TimeUtil::ServerTime();
    // The join order record is needed whatever the rarity. The second record is looked up only
    // when the style's highest rarity is at least PanelPointExchangeableRarity, and for the same
    // moment as the first.
    return GetJoinOrderShopRecord(master, style->StyleId, now)
        && (GetMaxRarity(GetStyleRecord(style), master) < CalcPlayerStyle::PanelPointExchangeableRarity
            || GetPPItemShopRecordForStyle(master, style->StyleId, now));
}

// What is still to come when the service ends never does.
bool HasAppeared(const PlayerStyleData* style)
{
    // A start in 2050 or later counts as never. A style without a record is dropped as well.
    static const Time never = MakeTime(2050, 1, 1);
    const auto record = GetStyleRecord(style);
    return record && Clock::ToLocal(record->JoinOrderStart).Ticks < never.Ticks;
}

} // namespace

void StyleSelectList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_sort, _root, _emptyText, _endlessGrid, _animation));
}

void StyleSelectList::WhenCreated()
{
    UIUtil::SetDisplay(_emptyText, false);
    _endlessGrid->OnUpdateItem().AddListener({this, &StyleSelectList::OnUpdateItem});
}

void StyleSelectList::Initialize(Setting setting)
{
    _setting = std::move(setting);
    // The hooks go in before the sorter's own Initialize, and Refresh comes last because it needs
    // both the mode and a sorter that is set up.
    _sort->OnOpenDialog = _setting.OnOpenSortFilter;
    _sort->OnCloseDialog = _setting.OnCloseSortFilter;
    _sort->PostProcess = {this, &StyleSelectList::ShowItems};
    _sort->Initialize(_setting.Mode);
    _endlessGrid->FitLine();
    Refresh();
}

void StyleSelectList::Refresh()
{
    CollectStyles();
    _sort->Execute();
}

void StyleSelectList::CollectStyles()
{
    const auto& master = Master();
    const CalcPlayerStyle::Setting player(master, Hub()->User(), TimeUtil::ServerTime());
    _sort->OriginalList = CalcPlayerStyle::GetJoindAndJoinOrderableStyleDatas(master, player);
    // Recollection has to pass both tests, RarityBreak only this one; the other modes list all
    // that was gathered.
    if (_setting.Mode == Mode::RarityBreak || _setting.Mode == Mode::Recollection)
        std::erase_if(_sort->OriginalList, [](const auto& style) { return !IsRarityBreakOpen(style); });
    if (_setting.Mode == Mode::Recollection)
        std::erase_if(_sort->OriginalList, [](const auto& style) { return !HasAppeared(style); });
}

void StyleSelectList::ShowItems()
{
    const auto& styles = _sort->CurrentList();
    _endlessGrid->SetMaxItemCount(int(styles.size()), styles.empty());
    _endlessGrid->ForceUpdateItems();
    UIUtil::SetDisplay(_emptyText, styles.empty());
}

void StyleSelectList::OnUpdateItem(int index, SceneObject* cell)
{
    const auto item = cell->Get<StyleSelectListItem>();
    // An index beyond the list leaves the cell alone. The callbacks are set on each update
    // together with the style, so a cell that is used again never keeps those of an earlier
    // Setting.
    if (!item || index < 0 || index >= int(_sort->CurrentList().size()))
        return;
    item->OnTapItem = _setting.OnTapItem;
    item->OnPressItem = _setting.OnPressItem;
    item->Initialize(_sort->CurrentList()[size_t(index)], _setting.Mode, _sort->GetParamType());
}

Routine StyleSelectList::PlayIn()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    UIUtil::PlaySafe(_animation, "Default");
}

// Looks in the list as it is filtered and sorted now. A style that the filter has taken out isn't
// found, and the grid stays where it is.
void StyleSelectList::Focus(int64_t styleId)
{
    const auto& styles = GetCurrentList();
    const auto found = std::ranges::find(styles, styleId, &PlayerStyleData::StyleId);
    if (found != styles.end())
        _endlessGrid->Focus(int(found - styles.begin()));
}

Handle<AppButton> StyleSelectList::SetButtonForTutorial(int64_t targetStyleId)
{
    Handle<AppButton> target;
    for (SceneObject* cell : _endlessGrid->GetItemList())
    {
        const auto item = cell->Get<StyleSelectListItem>();
        // An inactive cell never counts, even if its id matches. The loop goes on after a hit
        // because the other cells must have their buttons switched off.
        const bool isTarget = cell->IsActive() && item->GetStyleId() == targetStyleId;
        item->SetButton(isTarget);
        if (isTarget)
            target = item->GetButton();
    }
    return target;
}

void StyleSelectList::ResetButton() { _endlessGrid->ForceUpdateItems(); }

} // namespace App
