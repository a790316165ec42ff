/*
 * Answers questions about timed events by turning an event type and id into one common set of
 * facts, read from the master table that belongs to the type. The getters for period, banner,
 * title, link and contribution look the facts up afresh on each call and hand out one part, so an
 * unknown type or id ends in defaults. The relogin check sets these facts against the player's
 * records, and the serial quest list picks the playable events and attaches the master row that
 * fits their type.
 */
#include "hub/event/EventWindows.hpp"

#include "base/Format.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/rules/event/EventMissions.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/escape.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"
#include "records/user/ranking.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"

#include <algorithm>

namespace App
{

namespace
{

// What the rows of all events have in common, as far as they have it.
struct EventFacts
{
    Time Start, End, RewardEnd;
    std::string Banner, Title, RewardUrl;
    int64_t ContributionId = 0;
    // Only the relogin check uses this, to see whether a story tour's gacha data are there.
    int64_t EventGachaId = 0;
};

// Blocks under `if constexpr` vanish for row types that lack the probed field, whose facts then
// keep their defaults. One probe stands for its whole group: a row with RewardEnd must also have
// Title, and one with RewardWebUrl also BannerPath and ContributionEventId, or this does not
// compile.
template <class Row>
EventFacts FactsOf(int64_t eventId)
{
    EventFacts facts;
    const auto row = Master().Get<Row>().Get(eventId);
    if (!row)
        return facts;
    facts.Start = row->Start;
    facts.End = row->End;
    if constexpr (requires { row->RewardEnd; })
    {
        facts.RewardEnd = row->RewardEnd;
        facts.Title = row->Title;
    }
    if constexpr (requires { row->RewardWebUrl; })
    {
        facts.Banner = row->BannerPath;
        facts.RewardUrl = row->RewardWebUrl;
        facts.ContributionId = row->ContributionEventId;
    }
    if constexpr (requires { row->EventGachaId; })
        facts.EventGachaId = row->EventGachaId;
    return facts;
}

EventFacts FactsOf(MstEventTypeEnum eventType, int64_t eventId)
{
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue: return FactsOf<MstRescueRecord>(eventId);
    case MstEventTypeEnum::Escape: return FactsOf<MstEscapeRecord>(eventId);
    case MstEventTypeEnum::WallDefense: return FactsOf<MstWdRecord>(eventId);
    case MstEventTypeEnum::CommonEvent:
    {
        // Only the dates are passed on, so a common event has no banner, title, link or reward end
        // here, whatever its row holds.
        const EventFacts facts = FactsOf<MstCommonEventRecord>(eventId);
        return {.Start = facts.Start, .End = facts.End};
    }
    case MstEventTypeEnum::StoryTour: return FactsOf<MstStoryTourRecord>(eventId);
    case MstEventTypeEnum::SeasonChallenge: return FactsOf<MstSeasonChallengeRecord>(eventId);
    default: return {};
    }
}

// The mission is found first, then the set that belongs to it, the sub id and the event. The set's
// Text is a pattern that takes ClearCount as its one argument; if either lookup fails, the text is
// empty.
template <class Mission>
std::string MissionText(int64_t eventId, int64_t missionId, int64_t missionSubId)
{
    const auto mission = Master().Get<Mission>().Get(missionId);
    const auto set = mission ? GetMissionSetRecord(mission, Master(), missionSubId, eventId) : nullptr;
    return set ? Format(set->Text, {int64_t(set->ClearCount)}) : std::string();
}

template <class T>
bool Holds(const List<Ref<T>>& infos, int64_t eventId)
{
    return std::ranges::any_of(infos, [eventId](const auto& info) { return info->EventId == eventId; });
}

// Whatever is neither rescue nor escape is looked up as wall defense, so callers have to sort out
// other types beforehand, as the list below does with IsSerial.
PartyEditQuestInfo QuestInfoOf(const EventTimeInfo& event)
{
    PartyEditQuestInfo info{.EventType = event.EventType};
    switch (event.EventType)
    {
    case MstEventTypeEnum::Rescue: info.RescueRecord = Master().Get<MstRescueRecord>().Get(event.EventId); break;
    case MstEventTypeEnum::Escape: info.EscapeRecord = Master().Get<MstEscapeRecord>().Get(event.EventId); break;
    default: info.WallDefenseRecord = Master().Get<MstWdRecord>().Get(event.EventId);
    }
    return info;
}

} // namespace

EventTimeInfoList EventWindows::GetEventTimeInfoList(bool isCheckFunctionLock)
{
    // `App::` is needed: the method hides the free function of the same name.
    return isCheckFunctionLock && Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayEvent)
        ? EventTimeInfoList()
        : App::GetEventTimeInfoList();
}

std::pair<Time, Time> EventWindows::GetEventPeriod(MstEventTypeEnum eventType, int64_t eventId)
{
    const EventFacts facts = FactsOf(eventType, eventId);
    return {facts.Start, facts.End};
}

std::string EventWindows::GetBannerName(MstEventTypeEnum eventType, int64_t eventId)
{
    return FactsOf(eventType, eventId).Banner;
}

std::string EventWindows::GetEventTitle(MstEventTypeEnum eventType, int64_t eventId)
{
    return FactsOf(eventType, eventId).Title;
}

std::string EventWindows::GetRewardInfoUrl(MstEventTypeEnum eventType, int64_t eventId)
{
    return FactsOf(eventType, eventId).RewardUrl;
}

int64_t EventWindows::GetLinkContributionId(MstEventTypeEnum eventType, int64_t eventId)
{
    return FactsOf(eventType, eventId).ContributionId;
}

std::string EventWindows::CreateMissionText(
    MstEventTypeEnum eventType, int64_t eventId, int64_t missionId, int64_t missionSubId)
{
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue: return MissionText<MstRescueMissionRecord>(eventId, missionId, missionSubId);
    case MstEventTypeEnum::WallDefense: return MissionText<MstWdMissionRecord>(eventId, missionId, missionSubId);
    case MstEventTypeEnum::Escape: return MissionText<MstEscapeMissionRecord>(eventId, missionId, missionSubId);
    default: return {};
    }
}

// The first entry that matches type and id decides; counts of several entries are not added up.
int64_t EventWindows::GetEventItemNum(MstEventTypeEnum eventType, int64_t eventId) const
{
    for (const auto& item : User().EventItems)
        if (item->EventType == eventType && item->EventId == eventId)
            return item->ItemCount;
    return 0;
}

// True when the event runs and its record is missing. The start belongs to the period and the end
// does not: from 10:00 to 12:00, it can be true at 10:00 but no longer at 12:00. An id of 0 or
// less skips the lookup and leaves both times at their default, a period that contains no moment,
// so the answer is false.
bool EventWindows::IsEventNeedRelogin(MstEventTypeEnum eventType, int64_t eventId) const
{
    const EventFacts facts = eventId > 0 ? FactsOf(eventType, eventId) : EventFacts();
    const UserData& user = User();
    // A lambda, so that the player's lists are searched only once the period has been found to
    // fit.
    const auto isHeld = [&]
    {
        switch (eventType)
        {
        case MstEventTypeEnum::Rescue: return Holds(user.RescueInfos, eventId);
        case MstEventTypeEnum::Escape: return Holds(user.EscapeInfos, eventId);
        case MstEventTypeEnum::WallDefense: return Holds(user.WalldefenseInfos, eventId);
        case MstEventTypeEnum::StoryTour:
            // A story tour needs two things, its info and the data of its gacha; if one is
            // missing, the tour counts as not held.
            return Holds(user.StoryTourInfos, eventId) && GetEventGachaData(&user, facts.EventGachaId);
        case MstEventTypeEnum::SeasonChallenge: return Holds(user.SeasonChallengeInfos, eventId);
        // Types without a record to look for count as held, so they never ask for a new login.
        default: return true;
        }
    };
    const Time now = QueryContext().Now();
    // Story tours are checked up to the end of their rewards, the others up to the end of the
    // event itself.
    return facts.Start <= now && now < (eventType == MstEventTypeEnum::StoryTour ? facts.RewardEnd : facts.End)
        && !isHeld();
}

EventWindows::EntryLock EventWindows::IsEventLayerEntryLock(int64_t conditionId) const
{
    if (IsEntryOpen(conditionId, User(), Master()))
        return {};
    return {true, Master().Get<MstEventEntryConditionRecord>().Get(conditionId)->FixMessage};
}

// Asks the free function directly, so a lock on events does not empty this list. The order of the
// event list is kept, which settles what the single-event method below returns.
std::vector<PartyEditQuestInfo> EventWindows::GetPlayableSerialEventQuestInfoList()
{
    std::vector<PartyEditQuestInfo> infos;
    for (const EventTimeInfo& event : App::GetEventTimeInfoList().Infos)
        if (IsSerial(event.EventType) && event.IsPlayable())
            infos.push_back(QuestInfoOf(event));
    return infos;
}

PartyEditQuestInfo EventWindows::GetPlayableSerialEventQuestInfo()
{
    const auto infos = GetPlayableSerialEventQuestInfoList();
    // With nothing playable this is a default info, whose records are unset.
    return infos.empty() ? PartyEditQuestInfo() : infos.front();
}

} // namespace App
