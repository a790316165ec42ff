/*
 * Hands out ranking pages from a cache and asks the server when a page is missing or too old. A
 * page is found by four values together: event type, event id, ranking type and weekday.
 * SendGetRanking looks in the cache, asks, unpacks final rows and replaces the page;
 * GetCachedRankingData then reads it without asking. The player's own places lie in a second list
 * that is reset along with the pages. Which rewards wait is read from the event infos in the user
 * data, without either cache.
 */
#include "hub/event/Rankings.hpp"

#include "base/Codec.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/escape.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"

#include <algorithm>

namespace App
{

namespace
{

template <class T>
T* FindInfo(const List<Ref<T>>& infos, int64_t eventId)
{
    return FindFirst(infos, [eventId](const T& info) { return info.EventId == eventId; });
}

// Walks the events by the end of their reward period and stops at the first whose ranking is
// aggregated and whose reward has no receive time yet. With two waiting, ending on day 3 and day
// 5, the first is returned; the second follows once the first has its receive time.
template <class Event, class Info>
int64_t FindWaitingResult(const List<Ref<Info>>& infos, Time now)
{
    for (const auto& event : Sorted(GetPeriodRewardReceivable(Master().Get<Event>(), now), &Event::RewardEnd))
    {
        const Info* info = FindInfo(infos, event->Id);
        // A default time means not received. For WalldefenseInfo the permission flag is ignored,
        // though each Info type must still have that member for the template to compile.
        if (info && info->RankingAggregated && info->ReceiveTimeOfLastRankingReward == Time()
            && (info->RankingPermitted || std::is_same_v<Info, WalldefenseInfo>))
            return info->EventId;
    }
    return 0;
}

} // namespace

// Both lists are emptied whenever _onReplaced fires.
Rankings::Rankings() { _onReplaced.Add({this, &Rankings::InitCachedRankingData}); }

// ---- pages

void Rankings::InitCachedRankingData()
{
    _cachedRankingDatas.clear();
    _cachedRankingEventInfo.clear();
}

// Returns a page whatever its age, since age is judged in SendGetRanking. The pointer leads into
// the vector, so adding or erasing pages may leave it dangling.
const Rankings::CachedRankingData* Rankings::GetCachedRankingData(
    MstEventTypeEnum eventType, int64_t eventId, RankingTypeEnum rankingType, int32_t dayOfWeekType) const
{
    for (const CachedRankingData& page : _cachedRankingDatas)
        if (page.EventType == eventType && page.EventId == eventId && page.RankingType == rankingType
            && page.DayOfWeekType == dayOfWeekType)
            return &page;
    return nullptr;
}

Reply<Rankings::CachedRankingData> Rankings::SendGetRanking(
    MstEventTypeEnum eventType, int64_t eventId, RankingTypeEnum rankingType, int32_t dayOfWeekType, bool clearCache)
{
    // Drops the pages of all events and the player's own places too, not just the page asked for.
    if (clearCache)
        InitCachedRankingData();
    const CachedRankingData* held = GetCachedRankingData(eventType, eventId, rankingType, dayOfWeekType);
    // A final page has no age limit. Any other fetched at 12:00 is reused at 12:09 and asked for
    // again from 12:10 on. The pointer isn't used after the co_await below, as the cache may have
    // changed by then.
    if (held
        && (held->IsPast
            || TimeUtil::ServerTime() - held->LastUpdateTime < Span{RankingUpdateIntervalMinutes * TicksPerMinute}))
        co_return *held;
    const auto answer = co_await Ask(ProtocolRankingGetListRequest{
        .EventType = eventType, .EventId = eventId, .RankingType = rankingType, .DayOfWeekType = dayOfWeekType});
    CachedRankingData page{
        .EventType = eventType, .RankingType = rankingType, .EventId = eventId, .DayOfWeekType = dayOfWeekType};
    bool isGood = IsSuccess(answer);
    if (isGood)
    {
        // Final rows come as one packed string, running ones as a list; a string that isn't empty
        // marks the page as final.
        page.IsPast = !answer->SerializedPastRankingDisplayDatas.empty();
        page.AggregateTime = answer->AggregateTime;
        page.LastUpdateTime = TimeUtil::ServerTime();
        page.DisplayDatas = answer->RankingDisplayDatas;
        // Rows that can't be unpacked count as a failed answer, so a broken final page isn't kept
        // for good.
        if (page.IsPast)
            isGood = Unpack(answer->SerializedPastRankingDisplayDatas, page.DisplayDatas);
    }
    // Callers get an empty list rather than an absent one, and no half-unpacked rows.
    if (!isGood || page.DisplayDatas.IsAbsent())
        page.DisplayDatas = List<Ref<RankingDisplayData>>::Empty();
    // The old page goes even after a failure. Dropping before adding also keeps one page for each
    // key when two requests overlap.
    DropPage(page);
    if (isGood)
        _cachedRankingDatas.push_back(page);
    co_return page;
}

void Rankings::DropPage(const CachedRankingData& page)
{
    // The page passed in must not be an element of this vector: erase_if moves elements while the
    // key is still being compared.
    std::erase_if(_cachedRankingDatas,
        [&page](const CachedRankingData& held)
        {
            return held.EventType == page.EventType && held.EventId == page.EventId
                && held.RankingType == page.RankingType && held.DayOfWeekType == page.DayOfWeekType;
        });
}

void Rankings::ClearCachedRankingUpdateTime(MstEventTypeEnum eventType, int64_t eventId)
{
    // Pages of every ranking type and weekday stay readable but look outdated to the next
    // SendGetRanking. Final pages are still served, as their time isn't checked.
    for (CachedRankingData& page : _cachedRankingDatas)
        if (page.EventType == eventType && page.EventId == eventId)
            page.LastUpdateTime = {};
    // An own place carries no time that could mark it as old, so it is removed outright.
    std::erase_if(_cachedRankingEventInfo,
        [=](const auto& info) { return info.EventType == eventType && info.EventId == eventId; });
}

void Rankings::UpdateCachedRankingEventInfo(MstEventTypeEnum eventType, int64_t eventId, int64_t order, int64_t score)
{
    std::erase_if(_cachedRankingEventInfo,
        [=](const auto& info) { return info.EventType == eventType && info.EventId == eventId; });
    _cachedRankingEventInfo.push_back({eventType, eventId, order, score});
}

const Rankings::CachedRankingEventInfo* Rankings::GetCachedRankingEventInfo(
    MstEventTypeEnum eventType, int64_t eventId) const
{
    for (const CachedRankingEventInfo& info : _cachedRankingEventInfo)
        if (info.EventType == eventType && info.EventId == eventId)
            return &info;
    return nullptr;
}

// ---- final rankings

AnswerTo<ProtocolRankingReceiveRewardRequest> Rankings::SendGetRankingReward(
    MstEventTypeEnum eventType, int64_t eventId)
{
    return Ask(ProtocolRankingReceiveRewardRequest{.EventTypeEnum = eventType, .EventId = eventId});
}

AnswerTo<ProtocolRankingGetHistoryRequest> Rankings::SendGetRankingHistory(int64_t userId)
{
    return Ask(ProtocolRankingGetHistoryRequest{.TargetUserId = userId});
}

std::vector<std::pair<MstEventTypeEnum, int64_t>> Rankings::CheckRankingResultExists(Time now) const
{
    std::vector<std::pair<MstEventTypeEnum, int64_t>> waiting{
        {MstEventTypeEnum::Rescue, CheckRescueRankingResultExists(now)},
        {MstEventTypeEnum::Escape, CheckEscapeRankingResultExists(now)},
        {MstEventTypeEnum::WallDefense, CheckWalldefenseRankingResultExists(now)},
        {MstEventTypeEnum::SeasonChallenge, CheckSeasonChallengeRankingResultExists(now)}};
    // Kinds with nothing waiting have id 0. If just the escape event 12 waits, the result is the
    // single pair of Escape and 12.
    std::erase_if(waiting, [](const auto& event) { return event.second <= 0; });
    return waiting;
}

int64_t Rankings::CheckRescueRankingResultExists(Time now) const
{
    return FindWaitingResult<MstRescueRecord>(User().RescueInfos, now);
}

int64_t Rankings::CheckEscapeRankingResultExists(Time now) const
{
    return FindWaitingResult<MstEscapeRecord>(User().EscapeInfos, now);
}

int64_t Rankings::CheckWalldefenseRankingResultExists(Time now) const
{
    return FindWaitingResult<MstWdRecord>(User().WalldefenseInfos, now);
}

int64_t Rankings::CheckSeasonChallengeRankingResultExists(Time now) const
{
    return FindWaitingResult<MstSeasonChallengeRecord>(User().SeasonChallengeInfos, now);
}

// The second value depends on the kind: a sum of points, a best time in milliseconds or a score.
// Points and class are filled for the season challenge alone. An event without an info, or of
// another type, gives zeros and None.
std::tuple<int64_t, int64_t, int64_t, MstSeasonChallengeRankTypeEnum> Rankings::GetRankingNum(
    MstEventTypeEnum eventType, int64_t eventId) const
{
    constexpr auto none = MstSeasonChallengeRankTypeEnum::None;
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue:
        if (const auto* info = FindInfo(User().RescueInfos, eventId))
            return {info->Ranking, info->RescuePointSum, 0, none};
        break;
    case MstEventTypeEnum::Escape:
        if (const auto* info = FindInfo(User().EscapeInfos, eventId))
            return {info->Ranking, info->BestTimeIsMillisecond, 0, none};
        break;
    case MstEventTypeEnum::WallDefense:
        if (const auto* info = FindInfo(User().WalldefenseInfos, eventId))
            return {info->Ranking, info->Score, 0, none};
        break;
    case MstEventTypeEnum::SeasonChallenge:
        if (const auto* info = FindInfo(User().SeasonChallengeInfos, eventId))
            return {info->Ranking, info->Score, info->Point, info->RankType};
        break;
    default: break;
    }
    return {0, 0, 0, none};
}

} // namespace App
