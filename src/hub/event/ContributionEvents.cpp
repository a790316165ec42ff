/*
 * Answers questions about contribution events, such as their period, the linked events of other
 * kinds and the guide, and about the player's rank, title and points in them. It also sends the
 * requests for entry and for rank rewards. The getters for a single kind of point pick from the
 * list of GetEnableContributionPointDatas, so they agree on what counts at a given time. Missing
 * records lead to 0, null or default times, which callers have to expect.
 */
#include "hub/event/ContributionEvents.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/mission.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/profile.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Events come back while one contribution event lasts: the first that isn't over, else the last one.
template <class Event>
int64_t FindLinkedEvent(int64_t contributionEventId)
{
    // The id is overwritten row by row, so the last row stays if all are over, and 0 if none is
    // linked. With rewards ending at 10, 20 and 30, time 15 gives the second event and time 35 the
    // third.
    int64_t id = 0;
    for (const Event& event : Master().Get<Event>().Each(&Event::ContributionEventId, contributionEventId))
    {
        id = event.Id;
        // The end is exclusive: at RewardEnd itself the event already counts as over.
        if (TimeUtil::ServerTime() < event.RewardEnd)
            break;
    }
    return id;
}

} // namespace

// ---- the events

std::pair<Time, Time> ContributionEvents::GetContributionEventPeriod(int64_t contributionId)
{
    const auto event = Master().Get<MstContributionEventRecord>().Get(contributionId);
    // An unknown id gives two equal default times, a period without length.
    return event ? std::pair(event->Start, event->End) : std::pair(Time(), Time());
}

int64_t ContributionEvents::GetPreviousContributionEventId(int64_t targetId)
{
    const auto& events = Master().Get<MstContributionEventRecord>();
    const auto target = events.Get(targetId);
    return target ? FieldOf(GetPreviousEventRecord(target, events), &MstContributionEventRecord::Id) : 0;
}

int64_t ContributionEvents::GetEventIdReferencedContributionEvent(
    MstEventTypeEnum eventType, int64_t contributionEventId)
{
    // Without this check an id of 0 would match rows that are linked to no contribution event.
    if (contributionEventId < 1)
        return 0;
    // Each kind has its own table, and the template needs Id, ContributionEventId and RewardEnd in
    // it. A kind without a case here gets 0.
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue: return FindLinkedEvent<MstRescueRecord>(contributionEventId);
    case MstEventTypeEnum::Escape: return FindLinkedEvent<MstEscapeRecord>(contributionEventId);
    case MstEventTypeEnum::WallDefense: return FindLinkedEvent<MstWdRecord>(contributionEventId);
    case MstEventTypeEnum::SeasonChallenge: return FindLinkedEvent<MstSeasonChallengeRecord>(contributionEventId);
    default: return 0;
    }
}

int64_t ContributionEvents::GetContributionNavigateStyle(int64_t contributionId)
{
    const auto event = Master().Get<MstContributionEventRecord>().Get(contributionId);
    const auto guides = event ? Master().Get<MstContributionNavigateRecord>().GetSet(event->Navigate)
                              : List<Ref<const MstContributionNavigateRecord>>();
    if (guides.empty())
        return 0;
    // The stored choice isn't kept per event, so it may name a style that this event doesn't
    // offer. It counts only if it is among the guides here.
    const int64_t chosen = AppPrefs::GetContributionEventNavigateStyle();
    if (std::ranges::any_of(guides, [chosen](const auto& guide) { return guide->StyleId == chosen; }))
        return chosen;
    // Without a usable choice the guide flagged as default is taken, provided its StyleId is above
    // 0, and else the first of the set. The set can't be empty at this point.
    const auto usual = std::ranges::find_if(guides, [](const auto& guide) { return guide->DefaultFlag == 1; });
    return usual != guides.end() && (*usual)->StyleId > 0 ? (*usual)->StyleId : guides.front()->StyleId;
}

int64_t ContributionEvents::GetContributionNavigateStyle()
{
    const auto event = GetCurrentContributionEventRecord();
    return event ? GetContributionNavigateStyle(event->Id) : 0;
}

// ---- the player's rank

int64_t ContributionEvents::GetNeedInitContribution(Time now) const
{
    // The context fixes the lookup to the time given by the caller, so the answer holds for that
    // moment and not for the present one.
    QueryContext context;
    context.FixedTime = now;
    const auto event = GetCurrentContributionEventRecord(context);
    // Having no contribution data for the event is the sign that the player hasn't entered it.
    return event && !GetContributionData(&User(), event->Id) ? event->Id : 0;
}

Ref<const MstContributionRankSettingRecord> ContributionEvents::GetCurrentContributionRankSetting()
{
    // The qualifier is needed: the plain name would find this method again and call it without
    // end.
    return Shared::GetCurrentContributionRankSetting();
}

Ref<ContributionBonus> ContributionEvents::CreateContributionBonus(int64_t contributionEventId) const
{
    // Without a standing in the event there is no rank to report, so the result is null.
    const auto standing = GetContributionData(&User(), contributionEventId);
    return standing ? MakeRef<ContributionBonus>(ContributionBonus{.Id = contributionEventId, .Rank = standing->Rank})
                    : nullptr;
}

int64_t ContributionEvents::GetContributionEventBestTitle() const
{
    // Titles are rewards of the steps of one mission, the one for the best contribution points.
    const auto mission = FindSingleBy(Master().Get<MstMissionRecord>(), &MstMissionRecord::ActionType,
        MstMissionActionTypeEnum::ContributionBestPoint);
    if (!mission)
        return 0;
    // Steps are sorted by ClearCount and then reversed, so the hardest comes first and the first
    // title owned is the best. With steps at 100, 500 and 1000 and the titles of the first two
    // owned, the search passes 1000 and stops at 500.
    auto steps = Sorted(FindAllBy(Master().Get<MstMissionSetRecord>(), &MstMissionSetRecord::Id, mission->Id),
        &MstMissionSetRecord::ClearCount);
    std::ranges::reverse(steps);
    for (const auto& step : steps)
        for (const auto& row : Master().Get<MstMissionRewardSetRecord>().Each(step->RewardSet))
        {
            // A step can give several rewards. Only titles matter, and for those ItemId is the
            // title's id.
            const auto reward = Master().Get<MstRewardRecord>().Get(row.RewardId);
            if (reward && reward->ItemType == MstItemTypeEnum::Title
                && FindFirst(User().Titles, [&](const auto& title) { return title.TitleId == reward->ItemId; }))
                return reward->ItemId;
        }
    return 0;
}

// ---- the points that count at a time

List<Ref<ContributionPointData>> ContributionEvents::GetEnableContributionPointDatas(
    int64_t contributionEventId, Time dateTime) const
{
    return CalcContribution::GetEnablePoints(Master(), contributionEventId, User().ContributionPointDatas, dateTime);
}

int64_t ContributionEvents::GetEnableContributionPointSum(int64_t contributionId) const
{
    return GetEnableContributionPointSum(contributionId, TimeUtil::ServerTime());
}

int64_t ContributionEvents::GetEnableContributionPointSum(int64_t contributionId, Time time) const
{
    QueryContext context;
    context.FixedTime = time;
    return Shared::GetEnableContributionPointSum(contributionId, context);
}

int64_t ContributionEvents::GetEnableContributionMissionPoint(int64_t contributionId, Time time) const
{
    // Takes the first entry of this type and adds nothing up, so a second one for the same event
    // would be ignored.
    for (const auto& points : GetEnableContributionPointDatas(contributionId, time))
        if (points->PointType == ContributionPointData::ContributionPointTypeEnum::Mission)
            return points->Point;
    return 0;
}

int64_t ContributionEvents::GetRankingPoint(int64_t contributionId, Time time, MstEventTypeEnum eventType) const
{
    // Ranking points are told apart by event type, so both fields have to match. No entry gives 0,
    // which looks the same as a score of 0.
    for (const auto& points : GetEnableContributionPointDatas(contributionId, time))
        if (points->PointType == ContributionPointData::ContributionPointTypeEnum::Ranking
            && points->EventType == eventType)
            return points->Point;
    return 0;
}

int64_t ContributionEvents::GetEnableContributionRescuePoint(int64_t contributionId, Time time) const
{
    return GetRankingPoint(contributionId, time, MstEventTypeEnum::Rescue);
}

int64_t ContributionEvents::GetEnableContributionEscapePoint(int64_t contributionId, Time time) const
{
    return GetRankingPoint(contributionId, time, MstEventTypeEnum::Escape);
}

int64_t ContributionEvents::GetEnableContributionWallDefensePoint(int64_t contributionId, Time time) const
{
    return GetRankingPoint(contributionId, time, MstEventTypeEnum::WallDefense);
}

int64_t ContributionEvents::GetEnableContributionSeasonChallengePoint(int64_t contributionId, Time time) const
{
    return GetRankingPoint(contributionId, time, MstEventTypeEnum::SeasonChallenge);
}

// ---- commands

Reply<List<Ref<ItemModel>>> ContributionEvents::SendContributionInit(int64_t)
{
    // No answer gives an empty list, so the caller can go through the items without a check but
    // can't see the failure.
    const auto answer = co_await Ask(ProtocolContributionEventInitRequest());
    co_return answer ? answer->GetItemList : List<Ref<ItemModel>>::Empty();
}

AnswerTo<ProtocolContributionReceiveRankRewardRequest> ContributionEvents::SendReceiveContributionRankReward(
    int64_t contributionEventId)
{
    // The answer is passed on as it comes, so dealing with a failure is up to the caller.
    return Ask(ProtocolContributionReceiveRankRewardRequest{.ContributionEventId = contributionEventId});
}

} // namespace App
