/*
 * Fills the top view of a tour from master data and the player's own data. Initialize must come
 * first: it stores the tour and its targets, picks the banner layout that fits their number, sets
 * the texts and pictures that stay the same, and ends with Refresh. Refresh redraws what can
 * change (period, points, prizes, stories and banner locks) and can be called again at any later
 * time. The parts of Refresh read _tour, and the period and the locks also need
 * _currentPointBanner, so none of them works before Initialize.
 */
#include "tour/StoryTourCanvas.hpp"

#include "art/sprites/AssetImage.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/event/StoryTours.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/ranking.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(StoryTourCanvas)

namespace
{

// A name that fits LongestRewardName stays whole. A longer one is cut to CutRewardName, one less,
// which leaves room for the "…" put after it.
constexpr int LongestRewardName = 14, CutRewardName = 13;

} // namespace

void StoryTourCanvas::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_eventTopPeriod, _eventTitleText, _eventPointText, _transitionBannerTitleText,
        _pointMenuBannerTitleText, _eventPointImageList, _missionPointGauge, _missionPointText, _missionNextRewardText,
        _missionCleared, _missionCommonBadge));
    fields.Bind(NAMED(_gachaPointText, _gachaCommonBadge, _pickupItemIconList, _eventStoryImage, _buttonEventStory,
        _eventQuestLocked, _eventQuestCleared, _storyTourTopGauge, _pointBanners));
}

void StoryTourCanvas::Initialize(const Ref<const MstStoryTourRecord>& tour, const StoryTourAssetPathGetter& pictures,
    const Callback<void(TransitionTarget)>& onClickBanner)
{
    _tour = tour;
    _targets = GetTransitionTargets(Master().Get<MstStoryTourDisplayRecord>().Get(tour->StoryTourDisplayId));
    // Each layout in _pointBanners serves one number of targets: index 0 for one, index 1 for two,
    // index 2 for three. With two targets only index 1 is displayed.
    for (size_t i = 0; i < _pointBanners.size(); ++i)
        UIUtil::SetDisplay(_pointBanners[i], i + 1 == _targets.size());
    // GetTransitionTargets gives at least one target and at most three, so the subtraction can't
    // wrap below zero. The scene has to bind a layout for each number that can occur, or at()
    // throws.
    _currentPointBanner = _pointBanners.at(_targets.size() - 1);
    std::vector<StoryTourTopPointBanner::Banner> banners;
    // The order of _targets becomes the order of the banners, and Refresh relies on it when it
    // locks banner i for target i. The click handler copies onClickBanner and target, as it runs
    // long after this loop has ended.
    for (const TransitionTarget target : _targets)
        banners.push_back({GetBannerName(target), GetBannerPath(pictures, _targets, target),
            {Always, [onClickBanner, target] { onClickBanner(target); }}});
    _currentPointBanner->Initialize(banners);

    // A tour's points are an event item whose id is the event type and whose EventId is the tour.
    // This model serves only to look up the name used in the two banner titles.
    const ItemModel point{
        .ItemType = MstItemTypeEnum::EventItem, .ItemId = int64_t(MstEventTypeEnum::StoryTour), .EventId = tour->Id};
    const std::string pointName = GetItemName(&point, Master());
    UIUtil::SetText(_eventTitleText, tour->Title);
    UIUtil::SetText(
        _transitionBannerTitleText, Message::Get(MstMessageTypeEnum::StoryTourTopTransitionBannerTitle, {pointName}));
    UIUtil::SetText(
        _pointMenuBannerTitleText, Message::Get(MstMessageTypeEnum::StoryTourTopPointContentsBannerTitle, {pointName}));
    UIUtil::SetText(_gachaPointText,
        std::to_string(
            FieldOf(Master().Get<MstEventGachaRecord>().Get(tour->EventGachaId), &MstEventGachaRecord::UsePoint)));
    for (const auto& image : _eventPointImageList)
        ShowPicture(image, pictures.GetSmallPointSpritePath());
    ShowPicture(_eventStoryImage, pictures.GetEventStorySpritePath());
    // Has to stay after the banner's Initialize, which clears every lock and the end mark. Refresh
    // then sets them as they really are.
    Refresh();
}

void StoryTourCanvas::Refresh()
{
    ShowPeriod();
    ShowPoints();
    ShowPickups();
    ShowStories();
    // A target counts as locked when there is a message saying why it is closed.
    // StoryTourTopSequence::Follow asks for the same message on a tap, so lock and notice agree.
    for (size_t i = 0; i < _targets.size(); ++i)
        _currentPointBanner->SetLock(i, !GetClosedMessage(_targets[i]).empty());
}

// After its end there are no more points, but what they bring can still be had for a while.
void StoryTourCanvas::ShowPeriod()
{
    // With End on day 10 and RewardEnd on day 14, day 12 is over for points: the banner shows its
    // end mark and the period counts towards day 14 instead of day 10.
    const bool isOver = !AppTimeUtil::IsWithinPeriod(_tour->Start, _tour->End);
    _currentPointBanner->SetPointGetEnd(isOver);
    _eventTopPeriod->Setup(
        {.Type = isOver ? EventTopPeriod::DispType::RemainReceiveReward : EventTopPeriod::DispType::Remain,
            .EndTime = isOver ? _tour->RewardEnd : _tour->End});
}

void StoryTourCanvas::ShowPoints()
{
    // This is the number of points the player holds now. The gauge below goes by TotalEventPoint,
    // a separate figure kept with the tour's info.
    UIUtil::SetText(_eventPointText,
        StringExtensions::WithComma(Hub<EventWindows>()->GetEventItemNum(MstEventTypeEnum::StoryTour, _tour->Id)));
    const int64_t total = FieldOf(Hub<StoryTours>()->GetStoryTourInfo(_tour->Id), &StoryTourInfo::TotalEventPoint);
    const auto next = Hub<StoryTours>()->GetNextReward(_tour);
    // A total of 600 with the next reward at 800 gives 0.75. At 800 or more the rate reaches 1,
    // which lights the badge because the reward can be taken. With no next reward the rate is 0,
    // so the badge stays off while the cleared mark shows.
    const float rate = next ? float(total) / float(next->NeedPoint) : 0;
    UIUtil::SetText(_missionPointText,
        next ? StringExtensions::WithComma(total) + " / " + StringExtensions::WithComma(next->NeedPoint)
             : "---- / ----");
    UIUtil::SetText(_missionNextRewardText, GetNextRewardText(next));
    UIUtil::SetGaugeValue(_missionPointGauge, rate);
    UIUtil::SetDisplay(_missionCleared, !next);
    _missionCommonBadge->SetSimpleBadge(rate >= 1);
}

std::string StoryTourCanvas::GetNextRewardText(const MstStoryTourPointRewardRecord* next) const
{
    // Both a missing next reward and a reward that yields no item end as an empty text.
    const auto item = next ? CreateItemModel(Master().Get<MstRewardRecord>().Get(next->RewardId)) : nullptr;
    if (!item)
        return "";
    if (item->ItemType == MstItemTypeEnum::QuestTicket)
        return Message::Get(MstMessageTypeEnum::StoryTourUntilOpenNextStory);
    // The count is joined on before the length is checked, so "×10" takes up part of the allowed
    // length too.
    const std::string name = GetItemName(item, Master()) + "×" + std::to_string(item->ItemCount);
    const std::string cut = UIUtil::CutText(name, LongestRewardName);
    return Message::Get(MstMessageTypeEnum::Until, {cut == name ? name : UIUtil::CutText(name, CutRewardName) + "…"});
}

// The best things in the lucky box.
void StoryTourCanvas::ShowPickups()
{
    const auto gacha = Master().Get<MstEventGachaRecord>().Get(_tour->EventGachaId);
    const auto box = GetEventGachaData(&Hub()->User(), _tour->EventGachaId);
    // The prizes depend on which box the player is at. Without gacha data for this player, the
    // first box is taken.
    auto prizes = GetGachaLotSetRewards(gacha, Master(), box ? box->BoxCount : 1);
    std::erase_if(prizes, [](const auto& prize) { return prize->PickupFlag < 1; });
    // The number of icons is fixed by the scene. With five icons and three prizes the last two are
    // hidden; with seven prizes the last two are left out.
    for (size_t i = 0; i < _pickupItemIconList.size(); ++i)
    {
        UIUtil::SetDisplay(_pickupItemIconList[i], i < prizes.size());
        if (i < prizes.size())
            _pickupItemIconList[i]->Initialize(
                CreateItemModel(Master().Get<MstRewardRecord>().Get(prizes[i]->RewardId)));
    }
    _gachaCommonBadge->SetSimpleBadge(Hub<StoryTours>()->GetBoxNumbers(gacha).IsMaxOpenable());
}

void StoryTourCanvas::ShowStories()
{
    const auto place = Master().Get<MstWorldMapEventPlaceRecord>().Get(_tour->WorldMapEventPlaceId);
    const auto quests =
        Master().Get<MstQuestSetRecord>().GetSet(FieldOf(place, &MstWorldMapEventPlaceRecord::QuestSetId));
    const auto cleared =
        std::ranges::count_if(quests, [](const auto& row) { return Hub<QuestEntry>()->IsAchieveQuest(row->QuestId); });
    const bool isLocked = Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest).IsLocked;
    // A lock outweighs completion, so the locked and cleared marks never show together.
    const bool isCleared = !isLocked && cleared == std::ssize(quests);
    UIUtil::SetDisplay(_eventQuestLocked, isLocked);
    UIUtil::SetDisplay(_eventQuestCleared, isCleared);
    // While locked the button still takes taps, so that StoryTourTopSequence::ShowStories can tell
    // the player the reason. Only completion turns it off.
    UIUtil::SetButtonInteractable(_buttonEventStory, !isCleared);
    UIUtil::SetDisplay(_storyTourTopGauge, !quests.empty());
    // The check keeps an empty quest set from dividing by zero. Three of four quests achieved give
    // 0.75.
    if (!quests.empty())
        _storyTourTopGauge->Initialize(float(cleared) / float(quests.size()));
}

} // namespace App
