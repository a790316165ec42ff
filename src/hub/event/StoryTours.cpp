/*
 * Serves the story tour, its prize box and the sharing of messages. Most requests are passed
 * straight on, while the getters combine master records with the user data that answers have
 * brought. Sharing measures the points earned by reading the user's total on both sides of the
 * merge. The folder paths of one tour are kept in the object, so that asking again for the same
 * tour needs no load.
 */
#include "hub/event/StoryTours.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/HubHooks.hpp"
#include "records/master/event.hpp"
#include "records/master/settings.hpp"
#include "records/master/story_tour.hpp"
#include "records/user/item.hpp"
#include "records/user/profile.hpp"
#include "records/user/ranking.hpp"

namespace App
{

namespace
{

constexpr int64_t RecentDays = 3;

// A user without a profile yet counts as having no points, which keeps the subtraction in the
// sharing request valid.
int64_t PointsOf(const UserData& user) { return user.Profile ? user.Profile->TweetPointSum : 0; }

} // namespace

// ---- the tour

AnswerTo<ProtocolStoryTourGetRewardRequest> StoryTours::SendStoryTourGetRewardRequest()
{
    return Ask(ProtocolStoryTourGetRewardRequest());
}

AnswerTo<ProtocolEventGachaRequest> StoryTours::SendEventGachaOpen(int64_t eventGachaId, int64_t openNum)
{
    return Ask(ProtocolEventGachaRequest{.EventGachaId = eventGachaId, .LotCount = openNum});
}

AnswerTo<ProtocolEventGachaBoxResetRequest> StoryTours::SendEventGachaBoxReset(int64_t eventGachaId)
{
    return Ask(ProtocolEventGachaBoxResetRequest{.EventGachaId = eventGachaId});
}

Ref<const MstStoryTourRecord> StoryTours::GetOpenStoryTour()
{
    // The first matching event in list order wins, and it stays open through its reward period.
    for (const auto& event : EventWindows::GetEventTimeInfoList(false).Infos)
        if (event.EventType == MstEventTypeEnum::StoryTour && event.IsPlayToRewardEnd())
            return Master().Get<MstStoryTourRecord>().Get(event.EventId);
    return nullptr;
}

Ref<StoryTourInfo> StoryTours::GetStoryTourInfo(int64_t storyTourId) const
{
    for (const auto& info : User().StoryTourInfos)
        if (info && info->EventId == storyTourId)
            return info;
    return nullptr;
}

// Sorting by needed points makes the first reward above the mark the nearest one. With rewards at
// 100, 200 and 300 and a mark of 200, it is the one at 300; without any tour info the mark is 0
// and it is the one at 100.
Ref<const MstStoryTourPointRewardRecord> StoryTours::GetNextReward(const MstStoryTourRecord* tour) const
{
    if (!tour)
        return nullptr;
    const int64_t taken = FieldOf(GetStoryTourInfo(tour->Id), &StoryTourInfo::GetRewardEventPoint);
    for (const auto& reward : Sorted(Master().Get<MstStoryTourPointRewardRecord>().GetSet(tour->EventReward),
             &MstStoryTourPointRewardRecord::NeedPoint))
        if (reward->NeedPoint > taken)
            return reward;
    return nullptr;
}

StoryTours::BoxNumbers StoryTours::GetBoxNumbers(const MstEventGachaRecord* gacha) const
{
    BoxNumbers numbers;
    // A missing gacha or one of another kind leaves all numbers at 0, so nothing can be opened.
    if (!gacha || !IsEventGacha(gacha->EventType))
        return numbers;
    const auto& master = Master();
    const int64_t tourId = FieldOf(GetStoryTourRecord(gacha, master), &MstStoryTourRecord::Id);
    numbers.Point = Hub<EventWindows>()->GetEventItemNum(gacha->EventType, tourId);
    // Whole draws only: 250 points at 100 each pay for 2. The test also keeps a price of 0 from
    // dividing by zero.
    numbers.ByPoint = gacha->UsePoint > 0 ? numbers.Point / gacha->UsePoint : 0;
    // Without box data the remainder stays 0, which holds the openable count at 0 however many
    // points there are.
    if (const auto box = GetEventGachaData(&User(), gacha->Id))
        for (const auto& prize : box->BoxStates)
            numbers.Remain += prize->RemainLotCount;
    numbers.Max =
        FieldOf(GetRecord(master.Get<MstCommonSettingParamRecord>(), MstCommonSettingTypeEnum::EventGachaOpenMaxNum),
            &MstCommonSettingParamRecord::LongParam1);
    return numbers;
}

void StoryTours::GetStoryTourAssetFolderPath(
    int64_t storyTourEventId, const Callback<void(StoryTourAssetFolderPathList paths)>& callback)
{
    // On a hit the callback runs before this method returns, so callers must be ready for it at
    // once.
    if (_storyTourAssetFolderPaths && _storyTourAssetFolderPaths->StoryTourEventId == storyTourEventId)
        return callback(*_storyTourAssetFolderPaths);
    // Dropped before loading, so that the old tour's paths aren't kept while the new ones are on
    // their way.
    _storyTourAssetFolderPaths.reset();
    const auto take = [this, callback](const StoryTourAssetFolderPathList& paths)
    {
        _storyTourAssetFolderPaths = paths;
        callback(paths);
    };
    HubHooks::LoadStoryTourAssetFolderPath(storyTourEventId, {this, take});
}

// ---- sharing

Reply<StoryTours::SnsPoints> StoryTours::SendSnsTrigger(
    MstSnsPointFromEnum pointFrom, MstSnsMessageEnum messageType, List<int64_t> targetUserIds)
{
    ProtocolSnsTriggerRequest request;
    request.SnsPointFromEnum = pointFrom;
    request.TargetUserIdList = std::move(targetUserIds);
    request.SnsMessageEnum = messageType;
    // The lambda captures a copy of this holder, yet writes the value that is read below; the
    // copies have to share it.
    const Answer<int64_t> before;
    // Runs just before the answer is merged, not at sending, so points that arrive while waiting
    // aren't counted as earned. A total of 120 here and 150 after the merge gives 30; a failed
    // request gives 0.
    const auto note = [this, before](const auto&) { *before = PointsOf(User()); };
    const auto answer = co_await Ask(std::move(request), {.BeforeMerge = {this, note}});
    co_return {answer, answer ? PointsOf(User()) - *before : 0};
}

AnswerTo<ProtocolSnsTriggerRequest> StoryTours::SendSnsTrigger(List<Ref<SnsHistoryData>> goodList)
{
    ProtocolSnsTriggerRequest request;
    request.SnsPointFromEnum = MstSnsPointFromEnum::GoodPortal;
    request.PortalsLikeHistoryDataList = std::move(goodList);
    return Ask(std::move(request));
}

AnswerTo<ProtocolSnsGetHistoryRequest> StoryTours::SendSnsGetHistory() { return Ask(ProtocolSnsGetHistoryRequest()); }

bool StoryTours::IsCoopSns() const { return User().Profile && !User().Profile->TwitterAccount.empty(); }

bool StoryTours::IsTweetRecently(const ProfileDisplayData* data)
{
    return data && data->TwitterIsPublic && !data->TwitterAccount.empty() && IsTweetRecently(data->LastTweetTime);
}

bool StoryTours::IsTweetRecently(Time lastTweetTime)
{
    // Strictly less: a message exactly three days old is no longer recent.
    return TimeUtil::ServerTime() - lastTweetTime < Span{RecentDays * TicksPerDay};
}

} // namespace App
