/*
 * Lists the rewards of a season challenge under a daily tab and a season tab. ShowList turns the
 * focused tab into a flat vector of settings, and the grid asks through OnUpdateItem for the cell
 * at an index, which then draws its setting. ShowList fills one of the daily, ranking or rank type
 * records in a setting, and the look of a cell follows from which one it is. The vector has to be
 * complete before the grid is refreshed.
 */
#include "kit/events/EventCommonReward.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EventCommonRewardListItem)
HOVRA_COMPONENT(EventCommonRewardDialogContent)

namespace
{

constexpr int64_t LastPlace = 100; // that is rewarded

std::string GetPlaces(
    const MstSeasonChallengeRankingRewardRecord& reward, const MstSeasonChallengeRankingRewardRecord* next)
{
    // A row reaches to just before the next one: orders 11 and 21 give 11 to 20, while orders 1
    // and 2 give a single place. The last row runs to LastPlace. This needs rows sorted by
    // ascending Order.
    const int64_t last = next ? next->Order - 1 : LastPlace;
    return next && last == reward.Order ? Message::Get(MstMessageTypeEnum::RankingNum, {reward.Order})
                                        : Message::Get(MstMessageTypeEnum::RankingTo, {reward.Order, last});
}

} // namespace

// ---- one of them

int64_t EventCommonRewardListItem::Setting::RewardSetId() const
{
    // The first record present decides; with none of them the id is 0, for which ShowRewards hides
    // the whole reward part.
    return DailyRewardRecord   ? DailyRewardRecord->RewardSetId
        : RankingRewardRecord  ? RankingRewardRecord->RewardSetId
        : RankTypeRewardRecord ? RankTypeRewardRecord->RewardSetId
                               : 0;
}

void EventCommonRewardListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_dailyRoot, _seasonRoot, _rewardRoot, _rankingRoot, _rankIcon, _titleIcon, _rankingText,
        _scoreText, _itemIcons));
}

void EventCommonRewardListItem::Initialize(const Setting& setting)
{
    // Binds by the order in which Setting declares its members, so that order and this line must
    // change together.
    const auto& [daily, ranking, next, rankType] = setting;
    UIUtil::SetDisplay(_dailyRoot, bool(daily));
    UIUtil::SetDisplay(_seasonRoot, ranking || rankType);
    UIUtil::SetDisplay(_rankingRoot, bool(ranking));
    UIUtil::SetDisplay(_rankIcon, bool(rankType));
    if (daily)
        UIUtil::SetText(
            _scoreText, Message::Get(MstMessageTypeEnum::MoreThan, {StringExtensions::WithComma(daily->Score)}));
    if (ranking)
        UIUtil::SetText(_rankingText, GetPlaces(*ranking, next));
    if (rankType)
        _rankIcon->Setup(rankType->RankType);
    ShowRewards(setting.RewardSetId());
}

void EventCommonRewardListItem::ShowRewards(int64_t rewardSetId)
{
    // A cell can be filled again for another entry, so the title of the former one has to go
    // first.
    UIUtil::SetDisplay(_titleIcon, false);
    bool hasRewards = false;
    size_t shown = 0;
    if (rewardSetId > 0)
        for (const auto& entry : Master().Get<MstSeasonChallengeRewardSetRecord>().Each(rewardSetId))
        {
            hasRewards = true;
            const auto reward = Master().Get<MstRewardRecord>().Get(entry.RewardId);
            // Titles go to their own icon and take no slot. With a title and two items, shown ends
            // at 2 and the slots from 2 on are hidden; items beyond the last slot are left out.
            if (reward && reward->ItemType == MstItemTypeEnum::Title)
            {
                UIUtil::SetDisplay(_titleIcon, true);
                _titleIcon->SetTitleAnyChanged(reward->ItemId);
            }
            else if (reward && shown < _itemIcons.size())
                _itemIcons[shown++]->Initialize(MakeRef<ItemModel>(
                    ItemModel{.ItemType = reward->ItemType, .ItemId = reward->ItemId, .ItemCount = reward->ItemCnt}));
        }
    UIUtil::SetDisplay(_rewardRoot, hasRewards);
    for (size_t i = 0; i < _itemIcons.size(); ++i)
        UIUtil::SetDisplay(_itemIcons[i], i < shown);
}

// ---- all of them

void EventCommonRewardDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rewardText, _cautionText, _endlessGrid, _toggles));
}

void EventCommonRewardDialogContent::WhenCreated()
{
    _endlessGrid->OnUpdateItem().AddListener({this, &EventCommonRewardDialogContent::OnUpdateItem});
}

void EventCommonRewardDialogContent::Initialize(const Setting& setting)
{
    _setting = setting;
    for (size_t i = 0; i < _toggles.size(); ++i)
    {
        const RewardType type = i == 1 ? RewardType::Season : RewardType::Daily;
        // Detached while the toggles get their state, so that a change made here can't reach
        // OnTapTab and rebuild the list too early.
        _toggles[i]->OnTapTab = {};
        _toggles[i]->Initialize(type);
        _toggles[i]->SetIsOn(type == setting.FocusRewardType);
        _toggles[i]->OnTapTab = {this, &EventCommonRewardDialogContent::OnTapTab};
    }
    const std::array captions = {MstMessageTypeEnum::DailyReward, MstMessageTypeEnum::SeasonReward};
    for (size_t i = 0; i < _rewardText.size(); ++i)
        UIUtil::SetText(
            _rewardText[i], setting.SeasonChallengeRecord && i < captions.size() ? Message::Get(captions[i]) : "");
    if (setting.SeasonChallengeRecord)
        ShowList();
}

void EventCommonRewardDialogContent::OnTapTab(bool isOn, RewardType type)
{
    // Ignores a tab going off and the tab already in focus, so the list is rebuilt once per
    // change.
    if (!isOn || type == _setting.FocusRewardType)
        return;
    _setting.FocusRewardType = type;
    ShowList();
}

void EventCommonRewardDialogContent::ShowList()
{
    const auto& season = _setting.SeasonChallengeRecord;
    const bool isDaily = _setting.FocusRewardType == RewardType::Daily;
    UIUtil::SetDisplay(_cautionText, isDaily);
    _items.clear();
    if (season && isDaily)
    {
        auto rewards = Master().Get<MstSeasonChallengeDailyRewardRecord>().GetSet(season->DailyRewardId);
        // Highest score first; the stable sort keeps rows of equal score in the order they came.
        std::ranges::stable_sort(rewards, std::greater(), [](const auto& reward) { return reward->Score; });
        for (const auto& reward : rewards)
            _items.push_back({.DailyRewardRecord = reward});
    }
    else if (season)
    {
        const auto places = GetSortedRankingRewardList(season, Master());
        for (size_t i = 0; i < places.size(); ++i)
            _items.push_back({.RankingRewardRecord = places[i],
                .NextRankingRewardRecord = i + 1 < places.size() ? places[i + 1] : nullptr});
        for (const auto& reward : GetSortedRankTypeRewardList(season, Master()))
            _items.push_back({.RankTypeRewardRecord = reward});
    }
    // The count has to match _items before the cells are refreshed, as OnUpdateItem reads by
    // index.
    _endlessGrid->SetMaxItemCount(int(_items.size()), true);
    _endlessGrid->ForceUpdateItems();
}

void EventCommonRewardDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    // A negative index becomes a huge size_t, so the one comparison rejects both ends.
    if (const auto item = cell->Get<EventCommonRewardListItem>(); item && size_t(index) < _items.size())
        item->Initialize(_items[size_t(index)]);
}

} // namespace App
