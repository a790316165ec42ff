#include "hub/event/StoryTours.hpp"

#include "core/time/TimeUtil.hpp"
#include "hub/HubHooks.hpp"
#include "net/api/ResCode.hpp"

namespace App
{

namespace
{

constexpr int64_t RecentDays = 3;

int64_t PointsOf(const UserData& user) { return user.Profile ? user.Profile->TweetPointSum : 0; }

} // namespace

// ---- the tour

Routine StoryTours::SendStoryTourGetRewardRequest(RewardCallback callback)
{
    const auto tell = [callback](const Ref<ProtocolStoryTourGetRewardResponse>& response)
    {
        if (IsSuccess(response))
            callback(response->ResCode, response->GetItemList);
    };
    return Send(ProtocolStoryTourGetRewardRequest(), {.Ended = {Always, tell}});
}

Routine StoryTours::SendEventGachaOpen(
    int64_t eventGachaId, int64_t openNum, Answered<ProtocolEventGachaResponse> callback)
{
    return Send(
        ProtocolEventGachaRequest{.EventGachaId = eventGachaId, .LotCount = openNum}, {.Told = std::move(callback)});
}

Routine StoryTours::SendEventGachaBoxReset(int64_t eventGachaId, Answered<ProtocolEventGachaBoxResetResponse> callback)
{
    return Send(ProtocolEventGachaBoxResetRequest{.EventGachaId = eventGachaId}, {.Told = std::move(callback)});
}

void StoryTours::GetStoryTourAssetFolderPath(
    int64_t storyTourEventId, const Callback<void(StoryTourAssetFolderPathList paths)>& callback)
{
    if (_storyTourAssetFolderPaths && _storyTourAssetFolderPaths->StoryTourEventId == storyTourEventId)
        return callback(*_storyTourAssetFolderPaths);
    _storyTourAssetFolderPaths.reset();
    const auto take = [this, callback](const StoryTourAssetFolderPathList& paths)
    {
        _storyTourAssetFolderPaths = paths;
        callback(paths);
    };
    HubHooks::LoadStoryTourAssetFolderPath(storyTourEventId, {this, take});
}

// ---- sharing

Routine StoryTours::SendSnsTrigger(
    MstSnsPointFromEnum pointFrom, MstSnsMessageEnum messageType, List<int64_t> targetUserIds, PointCallback callback)
{
    ProtocolSnsTriggerRequest request;
    request.SnsPointFromEnum = pointFrom;
    request.TargetUserIdList = std::move(targetUserIds);
    request.SnsMessageEnum = messageType;
    const Answer<int64_t> before;
    const auto note = [this, before](const auto&) { *before = PointsOf(User()); };
    const auto tell = [this, before, callback](const Ref<ProtocolSnsTriggerResponse>& response)
    { callback(response, response ? PointsOf(User()) - *before : 0); };
    return Send(std::move(request), {.BeforeMerge = {this, note}, .Ended = {this, tell}});
}

Routine StoryTours::SendSnsTrigger(List<Ref<SnsHistoryData>> goodList, Answered<ProtocolSnsTriggerResponse> callback)
{
    ProtocolSnsTriggerRequest request;
    request.SnsPointFromEnum = MstSnsPointFromEnum::GoodPortal;
    request.PortalsLikeHistoryDataList = std::move(goodList);
    return Send(std::move(request), {.Ended = std::move(callback)});
}

Routine StoryTours::SendSnsGetHistory(Answered<ProtocolSnsGetHistoryResponse> callback)
{
    return Send(ProtocolSnsGetHistoryRequest(), {.Ended = std::move(callback)});
}

bool StoryTours::IsCoopSns() const { return User().Profile && !User().Profile->TwitterAccount.empty(); }

bool StoryTours::IsTweetRecently(const ProfileDisplayData* data)
{
    return data && data->TwitterIsPublic && !data->TwitterAccount.empty() && IsTweetRecently(data->LastTweetTime);
}

bool StoryTours::IsTweetRecently(Time lastTweetTime)
{
    return TimeUtil::ServerTime() - lastTweetTime < Span{RecentDays * TicksPerDay};
}

} // namespace App
