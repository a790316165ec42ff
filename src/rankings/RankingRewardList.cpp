/*
 * Lists what an event gives for each band of places in its final ranking. GetRewards picks the
 * master tables for the event type and GetRewardsOf turns their rows into settings, which Setup
 * keeps in _rewards. The endless grid then asks for cells by index, and OnUpdateItem fills a cell
 * from the entry of that index. Show creates the list and lasts until its object is destroyed,
 * which OnTapBack does.
 */
#include "rankings/RankingRewardList.hpp"

#include "core/Message.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventRanking.hpp"
#include "hub/event/EventWindows.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/web.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RankingRewardListItem)
HOVRA_COMPONENT(RankingRewardList)

namespace
{

std::string GetPlaces(int64_t high, int64_t low)
{
    using enum MstMessageTypeEnum;
    // A low below 1 marks an open end. Otherwise 1 and 1 give the text for a single place, and 2
    // and 10 the one for a range.
    if (low < 1)
        return Message::Get(RankingNumUnder, {high});
    return low == high ? Message::Get(RankingNum, {high}) : Message::Get(RankingTo, {high, low});
}

// A row covers the places from its own up to the one before the next row's, also where that gives nothing.
template <class Band, class RewardSet>
std::vector<RankingRewardListItem::Setting> GetRewardsOf(int64_t eventId)
{
    const auto& master = Master();
    // The upper end of a band is read from its successor, so the rows have to be in order of
    // place. Orders 1, 2 and 11 become 1 to 1, 2 to 10, and 11 with an open end.
    const auto bands = Sorted(master.Get<Band>().GetSet(eventId), &Band::Order);
    std::vector<RankingRewardListItem::Setting> rewards;
    for (size_t i = 0; i < bands.size(); ++i)
    {
        // Skipped only after sorting, so an empty row still ends the one before it: with orders 1,
        // 11 and 101 and nothing for 11, the list has 1 to 10 and then 101 onwards.
        if (bands[i]->RewardSet <= 0)
            continue;
        auto& reward = rewards.emplace_back(RankingRewardListItem::Setting{
            .RankHigh = bands[i]->Order, .RankLow = i + 1 < bands.size() ? bands[i + 1]->Order - 1 : 0});
        for (const auto& entry : GetRewardSet(master.Get<RewardSet>(), bands[i]->RewardSet))
            if (const auto item = CreateItemModel(master.Get<MstRewardRecord>().Get(entry->RewardId)))
                reward.RewardItems.push_back(item);
    }
    return rewards;
}

} // namespace

// ---- one band

void RankingRewardListItem::Setup(const Setting& setting)
{
    UIUtil::SetText(_rankText, GetPlaces(setting.RankHigh, setting.RankLow));
    List<Ref<ItemModel>> items = setting.RewardItems;
    const auto title =
        std::ranges::find_if(items, [](const auto& item) { return item->ItemType == MstItemTypeEnum::Title; });
    // The first title goes to the title icon and is taken out of the items, so that it isn't shown
    // twice. A further title would stay among the items.
    const int64_t titleId = title == items.end() ? 0 : (*title)->ItemId;
    if (title != items.end())
        items.erase(title);
    UIUtil::SetDisplay(_titleIcon, titleId > 0);
    _titleIcon->SetTitleAnyChanged(titleId);
    // A cell can be filled again for another row, so surplus icons are hidden: with five icons and
    // three items, the last two go. Items beyond the number of icons are not shown.
    for (size_t i = 0; i < _itemIcons.size(); ++i)
    {
        UIUtil::SetDisplay(_itemIcons[i], i < items.size());
        if (i < items.size())
            _itemIcons[i]->Initialize(items[i], items[i]->ItemCount > 1);
    }
}

// ---- all of them

Routine RankingRewardList::Show(Ref<const Template> window, Handle<SceneObject> parent, Setting setting)
{
    const Handle<RankingRewardList> list = Instantiate<RankingRewardList>(window, parent);
    list->Setup(setting);
    // The handle turns false once the object is destroyed, and that ends the wait.
    while (list)
        co_yield Frame();
}

void RankingRewardList::WhenCreated()
{
    UIUtil::AddListener(_closeButton, {this, &RankingRewardList::OnTapBack});
    OnTap(_infoButton, {this, &RankingRewardList::ShowInfo});
    _endlessGrid->OnUpdateItem().AddListener({this, &RankingRewardList::OnUpdateItem});
}

void RankingRewardList::Setup(const Setting& setting)
{
    _setting = setting;
    // The rewards have to be in place before the grid learns their number, because OnUpdateItem
    // reads them by index.
    _rewards = GetRewards(setting);
    UIUtil::SetDisplay(_infoButton, !EventWindows::GetRewardInfoUrl(setting.EventType, setting.EventId).empty());
    _endlessGrid->SetMaxItemCount(int(_rewards.size()));
}

std::vector<RankingRewardListItem::Setting> RankingRewardList::GetRewards(const Setting& setting)
{
    switch (setting.EventType)
    {
    case MstEventTypeEnum::Rescue:
        return GetRewardsOf<MstRescueLastRankingRewardRecord, MstRescueRewardSetRecord>(setting.EventId);
    case MstEventTypeEnum::Escape:
        return GetRewardsOf<MstEscapeLastRankingRewardRecord, MstEscapeRewardSetRecord>(setting.EventId);
    case MstEventTypeEnum::WallDefense:
        return GetRewardsOf<MstWdLastRankingRewardRecord, MstWdRewardSetRecord>(setting.EventId);
    default: return {};
    }
}

void RankingRewardList::OnUpdateItem(int index, SceneObject* cell)
{
    // A negative index becomes a huge number in the cast and fails the same test as one past the
    // end.
    if (const auto item = cell->Get<RankingRewardListItem>(); item && size_t(index) < _rewards.size())
        item->Setup(_rewards[size_t(index)]);
}

void RankingRewardList::OnTapBack()
{
    if (IsIdle())
        GetSceneObject()->Destroy();
}

Routine RankingRewardList::ShowInfo()
{
    return WebViewManager::Open("",
        {.Uri = WebViewManager::GetUri(MstWebTypeEnum::EventHelp)
                + EventWindows::GetRewardInfoUrl(_setting.EventType, _setting.EventId),
            .EnableRetryCancel = true});
}

} // namespace App
