#pragma once
#include "hub/HubBase.hpp"
#include "records/master/season_challenge.hpp"
#include "records/protocol/ranking.hpp"
#include "records/user/ranking.hpp"

#include <tuple>
#include <utility>
#include <vector>

namespace App
{

// Rankings as they were last fetched.
class Rankings : public virtual HubBase
{
public:
    static constexpr int32_t RankingUpdateIntervalMinutes = 10; // so long a page is good

    struct CachedRankingData
    {
        MstEventTypeEnum EventType{};
        RankingTypeEnum RankingType{};
        int64_t EventId = 0;
        bool IsPast = false; // final: it never changes again
        int32_t DayOfWeekType = -1; // from Sunday, 0; -1 for the whole season
        Time LastUpdateTime; // by the server's clock
        Time AggregateTime;
        List<Ref<RankingDisplayData>> DisplayDatas;
    };
    struct CachedRankingEventInfo // the player's own place
    {
        MstEventTypeEnum EventType{};
        int64_t EventId = 0;
        int64_t Order = 0;
        int64_t Score = 0;
    };

    // ---- pages; without a good answer there are no rows, and the next call asks again

    Reply<CachedRankingData> SendGetRanking(MstEventTypeEnum eventType, int64_t eventId, RankingTypeEnum rankingType,
        int32_t dayOfWeekType, bool clearCache);
    const CachedRankingData* GetCachedRankingData( // until the next call; none if that failed
        MstEventTypeEnum eventType, int64_t eventId, RankingTypeEnum rankingType, int32_t dayOfWeekType) const;
    void ClearCachedRankingUpdateTime(MstEventTypeEnum eventType, int64_t eventId); // the player has a new result
    void InitCachedRankingData();

    void UpdateCachedRankingEventInfo(MstEventTypeEnum eventType, int64_t eventId, int64_t order, int64_t score);
    const CachedRankingEventInfo* GetCachedRankingEventInfo(MstEventTypeEnum eventType, int64_t eventId) const;

    // ---- final rankings

    AnswerTo<ProtocolRankingReceiveRewardRequest> SendGetRankingReward(MstEventTypeEnum eventType, int64_t eventId);
    AnswerTo<ProtocolRankingGetHistoryRequest> SendGetRankingHistory(int64_t userId);

    // Events whose reward waits: of each kind the one that ends first, 0 for none.
    std::vector<std::pair<MstEventTypeEnum, int64_t>> CheckRankingResultExists(Time now) const;
    int64_t CheckRescueRankingResultExists(Time now) const;
    int64_t CheckEscapeRankingResultExists(Time now) const;
    int64_t CheckWalldefenseRankingResultExists(Time now) const;
    int64_t CheckSeasonChallengeRankingResultExists(Time now) const;

    // Place, score, points and class of the player.
    std::tuple<int64_t, int64_t, int64_t, MstSeasonChallengeRankTypeEnum> GetRankingNum(
        MstEventTypeEnum eventType, int64_t eventId) const;

protected:
    Rankings();

private:
    void DropPage(const CachedRankingData& page);

    std::vector<CachedRankingData> _cachedRankingDatas;
    std::vector<CachedRankingEventInfo> _cachedRankingEventInfo;
};

} // namespace App
