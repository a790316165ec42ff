#pragma once
#include "hub/HubBase.hpp"
#include "records/master/event.hpp"
#include "records/protocol/event.hpp"
#include "records/protocol/quest_names.hpp"
#include "records/user/ranking.hpp"

#include <utility>

namespace App
{

// The contribution event: points of all other events, ranks and their rewards. What is unknown is 0, none or the
// year 1.
class ContributionEvents : public virtual HubBase
{
public:
    // ---- the events

    static std::pair<Time, Time> GetContributionEventPeriod(int64_t contributionId);
    static int64_t GetPreviousContributionEventId(int64_t targetId);
    static int64_t GetEventIdReferencedContributionEvent(MstEventTypeEnum eventType, int64_t contributionEventId);
    // The coat of whoever guides through it: as the player chose, else the event's own choice.
    static int64_t GetContributionNavigateStyle(int64_t contributionId);
    static int64_t GetContributionNavigateStyle(); // of the one that runs

    // ---- the player's rank

    int64_t GetNeedInitContribution(Time now) const; // the event that the player has not entered yet, or 0
    static Ref<const MstContributionRankSettingRecord> GetCurrentContributionRankSetting(); // in the one that runs
    Ref<ContributionBonus> CreateContributionBonus(int64_t contributionEventId) const; // as requests carry it
    int64_t GetContributionEventBestTitle() const; // that the player has earned

    // ---- the points that count at a time

    List<Ref<ContributionPointData>> GetEnableContributionPointDatas(int64_t contributionEventId, Time dateTime) const;
    int64_t GetEnableContributionPointSum(int64_t contributionId) const; // now
    int64_t GetEnableContributionPointSum(int64_t contributionId, Time time) const;
    int64_t GetEnableContributionMissionPoint(int64_t contributionId, Time time) const;
    int64_t GetEnableContributionRescuePoint(int64_t contributionId, Time time) const;
    int64_t GetEnableContributionEscapePoint(int64_t contributionId, Time time) const;
    int64_t GetEnableContributionWallDefensePoint(int64_t contributionId, Time time) const;
    int64_t GetEnableContributionSeasonChallengePoint(int64_t contributionId, Time time) const;

    // ---- commands

    // The server picks the event that runs; the items are those given on entry.
    Reply<List<Ref<ItemModel>>> SendContributionInit(int64_t contributionEventId);
    AnswerTo<ProtocolContributionReceiveRankRewardRequest> SendReceiveContributionRankReward(
        int64_t contributionEventId);

private:
    int64_t GetRankingPoint(int64_t contributionId, Time time, MstEventTypeEnum eventType) const;
};

} // namespace App
