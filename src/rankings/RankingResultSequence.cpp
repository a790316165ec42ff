/*
 * Plays the results of finished rankings one after another, in a scene that is loaded on top for
 * this and unloaded afterwards. StartRankingResult finds the waiting events and calls Play for
 * them in turn; Play requests the rewards, shows the title, leaves the cards to PlayRewards and
 * closes the window. PlayRewards fills _share before the first card, and the capture button reads
 * it from there. The loading cover ties the steps together: Play expects it to be up, lifts it
 * once its content is ready and puts it back before returning true.
 */
#include "rankings/RankingResultSequence.hpp"

#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/Rankings.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RankingResultWindow)
HOVRA_COMPONENT(RankingResultSequence)

namespace
{

constexpr float NoticeDelay = 0.3f;

int64_t GetRankingPoint(MstEventTypeEnum eventType, int64_t eventId) // that the place has brought the harbour
{
    // Several entries can match and are added up: 100 and 50 for the same ranking make 150. No
    // match gives 0, on which PlayRewards leaves out the points card.
    int64_t sum = 0;
    for (const auto& points : Hub()->User().ContributionPointDatas)
        if (points->EventType == eventType && points->EventId == eventId
            && points->PointType == ContributionPointData::ContributionPointTypeEnum::Ranking)
            sum += points->Point;
    return sum;
}

} // namespace

Routine RankingResultSequence::StartRankingResult(Callback<void()> onStart, Callback<void()> onFinish)
{
    const auto waiting = Hub<Rankings>()->CheckRankingResultExists(TimeUtil::ServerTime());
    if (waiting.empty())
        co_return;
    const std::string scene = SceneDefine::GetName(SceneDefine::StaticScene::RankingResult);
    // The cover goes up before the scene is loaded, and the loop below needs the loaded scene,
    // since Instance() is the component in it.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(scene);
    onStart();
    // Play returns false before it has touched the cover and true after putting it up again, so
    // the scene is unloaded behind it in both cases.
    for (const auto& [eventType, eventId] : waiting)
        if (!co_await Instance()->Play(eventType, eventId))
            break;
    onFinish();
    co_yield SequenceManager::Instance()->UnloadAsync(scene);
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
}

void RankingResultSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_window, _title, _honor, _rewardTitle, _rewardItem, _rewardContributionPoint, _myRecord,
        _achievementPopup, _captureButton));
}

void RankingResultSequence::OnSingletonAwake()
{
    // The button is wired once, while _share changes with each event, so it gets a callback that
    // looks the data up instead of a fixed value.
    SnsManager::ShareFrom(_captureButton, this, {this, [this] { return _share; }});
}

// ---- one event

Reply<bool> RankingResultSequence::Play(MstEventTypeEnum eventType, int64_t eventId)
{
    const auto answer = co_await Hub<Rankings>()->SendGetRankingReward(eventType, eventId);
    if (!answer)
        co_return false;
    const auto& boxed = answer->AddPresentBoxItemList;
    // Late rewards are looked for in RewardItems and not in the present box list, so there can be
    // some although the box list is empty.
    const bool hasLateReward = std::ranges::any_of(answer->RewardItems, [](const auto& item)
        { return item->Tag == EnumTagType::WdBattleReward || item->Tag == EnumTagType::WdWaveReward; });
    if (boxed.empty() && !hasLateReward)
        co_return false;
    if (boxed.empty())
    {
        // With nothing to present, the window runs in and out while the cover is still up, and the
        // notice further down is all that remains to be shown.
        _window->PlayIn();
        co_yield _window->PlayOut();
        co_yield NowLoading::Instance()->HideAndWaitFinish();
    }
    else
    {
        // Set up behind the cover, so that the title is complete when the cover is lifted.
        co_yield _title->Setup(eventType, eventId);
        co_yield NowLoading::Instance()->HideAndWaitFinish();
        _window->PlayIn();
        co_yield _title->Play();
        if (eventType == MstEventTypeEnum::SeasonChallenge)
            co_yield ShowSeasonTop(GetSceneObject(), eventId, answer->SerializedPastRankingDisplayDatas);
        co_yield PlayRewards(eventType, eventId, boxed);
        co_yield _window->PlayOut();
        // The next event uses the same card objects, so they are put away before it begins.
        for (Component* card : std::initializer_list<Component*>{_rewardItem, _rewardContributionPoint, _myRecord})
            UIUtil::SetDisplay(card, false);
    }
    if (hasLateReward)
    {
        co_yield Seconds{NoticeDelay};
        co_yield DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::WdUnreceivedRewardTitle),
            Message::Get(MstMessageTypeEnum::WdUnreceivedRewardMessage));
    }
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_return true;
}

Routine RankingResultSequence::PlayRewards(MstEventTypeEnum eventType, int64_t eventId, List<Ref<ItemModel>> rewards)
{
    const auto [order, score, point, rankType] = Hub<Rankings>()->GetRankingNum(eventType, eventId);
    const RankingResultMyRecord::Setting record{.EventType = eventType,
        .EventId = eventId,
        .Order = order,
        .Score = score,
        .RankPoint = point,
        .RankType = rankType};
    const auto title =
        std::ranges::find_if(rewards, [](const auto& item) { return item->ItemType == MstItemTypeEnum::Title; });
    // 0 stands for no title and leaves out the title card below. If there are several titles, the
    // first one counts.
    const int64_t titleId = title == rewards.end() ? 0 : (*title)->ItemId;
    _share = SnsContents::GetEventRankingWinning(eventType, eventId, order, titleId, rankType);
    if (order > 0)
        co_yield _honor->Play({eventType, eventId, order, rankType});
    // The player comes in anew beside each card.
    if (titleId > 0)
    {
        _myRecord->Play(record);
        co_yield _rewardTitle->Play(titleId);
    }
    _myRecord->Play(record);
    co_yield _rewardItem->Play(rewards);
    // The points card takes the place of the item card, which is therefore hidden at once. Without
    // points the item card plays out together with the player's record.
    if (const int64_t gained = GetRankingPoint(eventType, eventId); gained > 0)
    {
        UIUtil::SetDisplay(_rewardItem, false);
        _myRecord->Play(record);
        co_yield PlayContributionPoint(eventType, eventId, gained);
    }
    else
        _rewardItem->PlayOut();
    _myRecord->PlayOut();
}

Routine RankingResultSequence::PlayContributionPoint(MstEventTypeEnum eventType, int64_t eventId, int64_t gained)
{
    co_yield _rewardContributionPoint->PlayIn(gained);
    const int64_t contributionId = EventWindows::GetLinkContributionId(eventType, eventId);
    // The sum is taken to contain the gain already: with a sum of 1200 and 200 gained, the popup
    // gets 1000 as the old value and 1200 as the new one.
    const int64_t points = Hub<ContributionEvents>()->GetEnableContributionPointSum(contributionId);
    if (eventType != MstEventTypeEnum::SeasonChallenge)
        _achievementPopup->PlayIn(CommonAchievementPopup::OfContribution(
            Master().Get<MstContributionEventRecord>().Get(contributionId), points - gained, points));
    while (!_rewardContributionPoint->IsTapOk())
        co_yield Frame();
    _rewardContributionPoint->PlayOut();
    _achievementPopup->PlayOut();
}

} // namespace App
