/*
 * Shows the exchanges that are open now as tabs, with the goods of the chosen tab in an endless
 * grid. Initialize gathers and orders the tabs, and each change of tab goes through SetTab, which
 * hands the goods to the sort object, then updates the grid position, the held resource and the
 * navigator's words. The grid draws from the sort object's current list, while the checks for
 * closing times and affordable goods use its original list. A refresh runs Initialize again with
 * empty arguments, which keeps the tab index, the sequence and the way back.
 */
#include "shop/exchange/ShopExchangeList.hpp"

#include "base/Format.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/SceneFields.hpp"
#include "growth/stars/RarityBreakSequence.hpp"
#include "hub/HubBase.hpp"
#include "hub/shop/ShopExchangeData.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/shop.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/item.hpp"
#include "shop/exchange/ShopExchangeConfirmDialogContent.hpp"
#include "shop/exchange/ShopRefreshManager.hpp"
#include "shop/exchange/ShopSequence.hpp"
#include "shop/ShopUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ShopExchangeList)

void ShopExchangeList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backButton, _infoButton, _leftButton, _rightButton, _character, _grid, _sort, _tabScrollRect,
        _tabTemplate, _resourceIcon, _resourceNum, _animation));
}

void ShopExchangeList::WhenCreated()
{
    // WhenDestroyed removes the same pair of object and method, so the two have to be changed
    // together.
    ShopRefreshManager::Instance()->AddListener({this, &ShopExchangeList::OnRefresh});
    UIUtil::AddListener(_backButton, {this, &ShopExchangeList::OnTapBack});
    OnTap(_infoButton,
        {Always,
            [] { return TutorialManager::Instance()->ShowImage(MstTutorialTypeEnum::InfoDisplayShopExchangeList); }});
    // The arrows pass an index one off without checking it, because SetTab clamps it.
    UIUtil::AddListener(_leftButton, {this, [this] { SetTab(_tabIndex - 1, 0, true, true); }});
    UIUtil::AddListener(_rightButton, {this, [this] { SetTab(_tabIndex + 1, 0, true, true); }});
    _grid->OnUpdateItem().AddListener({this, &ShopExchangeList::OnUpdateItem});
    // The sort dialog may open only while the whole screen is idle, including the owning sequence.
    _sort->OnOpenDialog = {this, [this] { return IsIdle(); }};
    // The grid takes its length from the sorted list, and its cells are drawn again even if the
    // length is the same, since the order may have changed.
    _sort->PostProcess = {this, [this]
        {
            _grid->SetMaxItemCount(int(_sort->CurrentList().size()), false);
            _grid->ForceUpdateItems();
        }};
    _character->Initialize(MstNavigatorTypeEnum::Shop, SpineManager::Type::Normal);
}

void ShopExchangeList::WhenDestroyed()
{
    // Exists is asked first because the manager may already be gone when this screen is torn down.
    if (ShopRefreshManager::Exists())
        ShopRefreshManager::Instance()->RemoveListener({this, &ShopExchangeList::OnRefresh});
}

bool ShopExchangeList::IsIdle() const
{
    // The sequence is optional, so a missing one counts as idle.
    return Screen::IsIdle() && _sort->IsIdle() && (!_sequence || _sequence->IsIdle());
}

// ---- tabs

void ShopExchangeList::Initialize(
    Handle<ShopSequence> sequence, int64_t defaultExchangeId, int64_t defaultStyleId, std::string backScene)
{
    // A null sequence or an empty scene name leaves the earlier value in place. OnRefresh relies
    // on this, as it passes neither.
    if (sequence)
        _sequence = sequence;
    if (!backScene.empty())
        _backScene = std::move(backScene);

    const auto& master = Master();
    const auto& shops = master.Get<MstShopExchangeRecord>();
    // Collected anew each time, so exchanges that have closed lose their tab and those that have
    // opened gain one.
    _records.clear();
    for (const auto& shop : shops)
        if (shop.ShopExchangeType == MstShopExchangeTypeEnum::Exchange
            && AppTimeUtil::IsWithinPeriod(shop.Start, shop.End))
            _records.push_back(shops.Of(shop));
    // Higher priority comes first, and the higher id wins a tie: (5, 1), then (3, 9), then (3, 2).
    std::ranges::stable_sort(_records,
        [](const auto& a, const auto& b) { return std::pair(a->Priority, a->Id) > std::pair(b->Priority, b->Id); });

    // Starts from the present tab, so a refresh without defaults stays at that position. It is a
    // position and not an id, so it may point to another exchange if the list has changed.
    int index = _tabIndex;
    // The loop doesn't stop at a match, so the last matching tab wins. The style is remembered for
    // the way back only if a stardust tab is matched for it.
    for (size_t i = 0; i < _records.size(); ++i)
        if (_records[i]->Id == defaultExchangeId)
            index = int(i);
        else if (defaultStyleId > 0 && ShopUtil::IsStarDustExchange(_records[i].get(), master))
        {
            index = int(i);
            _defaultStyleId = defaultStyleId;
        }
    SetTab(index, defaultStyleId, true, false);
}

Ref<const MstShopExchangeRecord> ShopExchangeList::Current() const
{
    // The index is valid because SetTab clamps it after the records have been rebuilt; with no
    // open exchange the result is null.
    return _records.empty() ? nullptr : _records[size_t(_tabIndex)];
}

void ShopExchangeList::SetTab(int index, int64_t styleId, bool move, bool resetPosition)
{
    const int count = int(_records.size());
    // The inner max keeps the upper bound at 0 for an empty list, as clamp must not get a bound of
    // -1. With 3 tabs, an index of 3 becomes 2.
    _tabIndex = std::clamp(index, 0, std::max(count - 1, 0));
    ShowTabs();
    UIUtil::SetButtonInteractable(_leftButton, _tabIndex > 0);
    UIUtil::SetButtonInteractable(_rightButton, _tabIndex < count - 1);

    // The order matters: the sort object learns its exchange, gets the goods, then sorts them.
    // FocusStyle below needs the sorted list.
    _sort->SetExchangeRecord(Current());
    CollectItems();
    _sort->Execute();
    // Focusing a style takes precedence over going back to the top. With neither, the grid isn't
    // moved, which suits a refresh.
    if (styleId > 0)
        FocusStyle(styleId);
    else if (resetPosition)
        _grid->ResetPosition();
    ShowResource();
    SetNavigatorMessage();
    // The count check also prevents a division by zero. Tab 1 of 4 scrolls to 0.25; a tapped tab
    // passes false for move, so the strip stays where it is.
    if (move && count > 0)
        _tabScrollRect->SetNormalizedPosition({float(_tabIndex) / float(count), 0});
}

void ShopExchangeList::ShowTabs()
{
    int index = 0;
    // The callback copies the index before it is raised in SetActiveTab, so each tab keeps its own
    // number. Captured by reference, it would outlive the local variable.
    _tabs.Show(_tabTemplate, _tabScrollRect->Content, _records,
        [&](ShopExchangeTabButton* tab, const auto& record)
        {
            tab->Initialize(record->DisplayName,
                {this, [this, index]
                    {
                        if (IsIdle())
                            SetTab(index, 0, false, true);
                    }});
            tab->SetActiveTab(index++ == _tabIndex);
        });
}

// ---- shelves

void ShopExchangeList::CollectItems()
{
    const auto& master = Master();
    const UserData& user = Hub()->User();
    // The styles whose stars may be on the shelf: stars for a style outside this list are left out
    // below.
    const auto styles = CalcPlayerStyle::GetPartyEditableAndJoinOrderbleStyleDatas(
        master, CalcPlayerStyle::Setting(master, user, TimeUtil::ServerTime()));
    // Cleared before the check for an exchange, so that no goods of an earlier tab remain when
    // nothing is open.
    _sort->OriginalList.clear();
    const auto shop = Current();
    if (!shop)
        return;
    const auto& rows = master.Get<MstShopExchangeItemRecord>();
    for (const auto& row : rows.Each(shop->Id))
    {
        const bool isStar = row.ItemType == MstItemTypeEnum::StarOfFate;
        if (!AppTimeUtil::IsWithinPeriod(row.Start, row.End)
            || (isStar && !std::ranges::count(styles, row.ItemId, &PlayerStyleData::StyleId)))
            continue;
        const ShopExchangeData data(rows.Of(row), 1);
        // A limit of 0 means no limit, so such a row is never sold out.
        const bool isSoldOut = row.ExchangeLimit > 0 && data.ExchangeCount == row.ExchangeLimit;
        // Sold-out rows are exempt so that they stay on the shelf, marked as exchanged.
        if (data.RequestCount < 1 && !isSoldOut) // it has no price
            continue;
        // Id holds the id of the goods, which is the style id for stars and what FocusStyle looks
        // for. NeedNum is the price of one trade.
        _sort->OriginalList.push_back({.Name = row.DisplayName,
            .Id = row.ItemId,
            .Index = row.SubId,
            .Priority = row.Priority,
            .ItemRecord = rows.Of(row),
            .Exchanged = isSoldOut,
            .NeedNum = data.NeedItemCount(),
            .CharaRecord = isStar ? GetChara(master, row.ItemId) : nullptr});
    }
}

void ShopExchangeList::FocusStyle(int64_t styleId)
{
    const auto& items = _sort->CurrentList();
    // The type is compared too, because ids of different item types may be the same number.
    const auto found = std::ranges::find_if(items, [&](const auto& item)
        { return item.Id == styleId && item.ItemRecord->ItemType == MstItemTypeEnum::StarOfFate; });
    // A style that isn't found leaves the grid alone, and so does one in the first row.
    if (found != items.end() && found != items.begin())
        _grid->Focus(int(found - items.begin()));
}

void ShopExchangeList::ShowResource()
{
    const auto shop = Current();
    // The first row found for the exchange decides which resource is shown for the whole tab.
    const auto first = shop
        ? Master().Get<MstShopExchangeItemRecord>().Find([&](const auto& row) { return row.Id == shop->Id; })
        : nullptr;
    UIUtil::SetDisplay(_resourceIcon, bool(first));
    // Stays visible when the exchange has no rows; otherwise the held amount replaces it below.
    UIUtil::SetText(_resourceNum, "----");
    if (!first)
        return;
    const auto resource = GetNeedItemModel(*first, Master(), 0, 0);
    _resourceIcon->Initialize(resource, false);
    _resourceIcon->SetIconBase(false);
    UIUtil::SetText(_resourceNum, Format("{0:#,0}", {GetPossession(&Hub()->User(), resource)}));
}

void ShopExchangeList::OnUpdateItem(int index, SceneObject* cell)
{
    const auto& items = _sort->CurrentList();
    const auto item = cell->Get<ShopExchangeListItem>();
    // The grid may ask for an index outside the list, so the cell is left as it is then.
    if (!item || index < 0 || index >= int(items.size()))
        return;
    const auto record = items[size_t(index)].ItemRecord;
    // The callback holds its own reference to the record, so a tap opens the row the cell was
    // filled with even if the list is sorted again.
    item->Initialize(record,
        {this, [this, record]
            {
                Do({this,
                    [record] { return DialogManager::OpenModal(ShopExchangeConfirmDialogContent::Make(record)); }});
            }});
}

bool ShopExchangeList::CheckRefresh() const
{
    // Works for tabs and goods alike, as both are references to records with a Start and an End.
    // Only the goods of the present tab are looked at, since OriginalList holds no others.
    const auto isOver = [](const auto& row) { return !AppTimeUtil::IsWithinPeriod(row->Start, row->End); };
    return std::ranges::any_of(_records, isOver)
        || std::ranges::any_of(_sort->OriginalList, isOver, &ShopSort::Item::ItemRecord);
}

// ---- whoever stands at the counter

void ShopExchangeList::SetNavigatorMessage()
{
    using enum MstNavigatorTalkTypeEnum;
    const UserData* user = &Hub()->User();
    // Affordable means not sold out and enough of the resource held for one trade.
    const auto isAffordable = [&](const ShopSort::Item& item)
    {
        const MstShopExchangeItemRecord& row = *item.ItemRecord;
        const auto need = GetNeedItemModel(row, Master(), 0, 0);
        return !item.Exchanged && GetPossession(user, need) >= item.NeedNum;
    };
    _character->DispMessage(true);
    const auto& items = _sort->OriginalList;
    // An empty shelf also lands here, and since all_of is true for an empty list, it gets the
    // sold-out words.
    if (std::ranges::none_of(items, isAffordable))
    {
        const bool isSoldOut = std::ranges::all_of(items, &ShopSort::Item::Exchanged);
        _character->SetMessage(isSoldOut ? ExchangeSoldOut : ExchangeShortItem);
        // Forgetting the last topic lets the navigator speak about the same event again once
        // something can be afforded.
        _prevMessage = MstEventTypeEnum::Invalid;
        return;
    }
    // Current can't be null here: an affordable item was found, and CollectItems fills the list
    // only for an existing exchange.
    const MstEventTypeEnum type = Current()->ShopEventType;
    // Moving between tabs of the same event type, or refreshing one, doesn't change the words.
    if (_prevMessage == type)
        return;
    _prevMessage = type;
    auto talk = ExchangeCommon;
    // A roll below 50 allows a line that fits the exchange; otherwise, or if no case matches, the
    // common line stays.
    if (LotteryUtil::NextInt(0, 100) < 50)
    {
        if (_sort->IsStarDustExchange())
            talk = ExchangeFateOfStarDust;
        else if (type == MstEventTypeEnum::WallDefense)
            talk = ExchangeEventItemWallDefense;
        else if (type == MstEventTypeEnum::Escape)
            talk = ExchangeEventItemEscape;
    }
    _character->SetMessage(talk);
}

// ---- leaving

void ShopExchangeList::OnTapBack() { Do({this, &ShopExchangeList::TranslateBack}); }

Routine ShopExchangeList::TranslateBack()
{
    // Without a named scene the list lies over the shop's front, so it plays its closing animation
    // and removes itself. The animation has to end before the object is destroyed.
    if (_backScene.empty())
    {
        co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
        GetSceneObject()->Destroy();
        co_return;
    }
    // A name that can't be parsed leads to Home, so the player isn't stuck here.
    const auto back = Parse<SceneDefine::StaticScene>(_backScene).value_or(SceneDefine::StaticScene::Home);
    // Someone who came for a style's stars returns to that same style, which a plain change of
    // scene wouldn't select.
    if (_defaultStyleId > 0 && back == SceneDefine::StaticScene::RarityBreak)
    {
        RarityBreakSequence::CustomOpenSetting style;
        style.TargetStyleId = _defaultStyleId;
        Screen::GoTo(std::move(style));
    }
    else
        Screen::GoTo(back);
}

} // namespace App
