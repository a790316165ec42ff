/*
 * Collects the timed events of several kinds into one flat list of EventTimeInfo, and answers
 * which phase an entry is in. GetEventTimeInfoList fills the list through Add, directly or by way
 * of AddLatest, and copies the four times out of each master record. The queries on the list then
 * test those copied times against the context they are given, so a list can be asked again later
 * with another context. Where several entries fit, the order of filling decides which one is
 * found.
 */
#include "data/queries/event/EventTimeInfoList.hpp"

#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "records/master/escape.hpp"
#include "records/master/player.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/wall_defense.hpp"

#include <algorithm>

namespace App
{

namespace
{

template <class T>
void Add(std::vector<EventTimeInfo>& infos, MstEventTypeEnum eventType, const T* event, Ref<StaminaData> stamina)
{
    // A null event adds nothing, so callers need not check their lookup. The values follow the
    // member order of EventTimeInfo; the four times share one type, so swapping two of them would
    // still compile.
    if (event)
        infos.push_back({eventType, event->Id, event->Title, event->InfoStart, event->Start, event->End,
            event->RewardEnd, std::move(stamina)});
}

template <class T>
void AddLatest(std::vector<EventTimeInfo>& infos, MstEventTypeEnum eventType, const QueryContext& context,
    Ref<StaminaData> stamina)
{
    Add<T>(infos, eventType, GetPeriodHomeDisplayableLatestOrDefault(context.Master.Get<T>(), context.Now()),
        std::move(stamina));
}

template <class F>
const EventTimeInfo* FirstOf(const std::vector<EventTimeInfo>& infos, F&& isWanted)
{
    // The result points into the vector itself. It holds only while the list is alive and
    // unchanged, so keep the list in a variable rather than asking a temporary one.
    const auto found = std::find_if(infos.begin(), infos.end(), isWanted);
    return found == infos.end() ? nullptr : &*found;
}

} // namespace

bool EventTimeInfo::IsInfoToPlay(const QueryContext& context) const
{
    return context.IsWithinPeriod(InfoStartTime, StartTime);
}

// With a start of 12 and an end of 20, an event is playable at 12 but no longer at 20, where
// IsPlayEndToRewardEnd takes over.
bool EventTimeInfo::IsPlayable(const QueryContext& context) const { return context.IsWithinPeriod(StartTime, EndTime); }

bool EventTimeInfo::IsPlayToRewardEnd(const QueryContext& context) const
{
    return context.IsWithinPeriod(StartTime, RewardEndTime);
}

bool EventTimeInfo::IsPlayEndToRewardEnd(const QueryContext& context) const
{
    return context.IsWithinPeriod(EndTime, RewardEndTime);
}

bool EventTimeInfo::IsInfoToRewardEnd(const QueryContext& context) const
{
    return context.IsWithinPeriod(InfoStartTime, RewardEndTime);
}

const EventTimeInfo* EventTimeInfoList::GetPlayable(MstEventTypeEnum eventType, const QueryContext& context) const
{
    return FirstOf(Infos, [&](const auto& info) { return info.EventType == eventType && info.IsPlayable(context); });
}

const EventTimeInfo* EventTimeInfoList::GetPlayableSerialEvent(const QueryContext& context) const
{
    // Any serial kind will do here, so with two of them playable the one added first wins.
    return FirstOf(Infos, [&](const auto& info) { return IsSerial(info.EventType) && info.IsPlayable(context); });
}

std::vector<EventTimeInfo> EventTimeInfoList::GetInfoToRewardEndList(
    MstEventTypeEnum eventType, const QueryContext& context) const
{
    std::vector<EventTimeInfo> infos;
    // These are copies, unlike the pointers of the other two queries, so they may outlive the
    // list.
    std::copy_if(Infos.begin(), Infos.end(), std::back_inserter(infos),
        [&](const auto& info) { return info.EventType == eventType && info.IsInfoToRewardEnd(context); });
    return infos;
}

EventTimeInfoList GetEventTimeInfoList(const QueryContext& context)
{
    EventTimeInfoList list;
    const auto stamina = [&context](MstStaminaTypeEnum type) { return GetStaminaData(type, context); };
    AddLatest<MstRescueRecord>(list.Infos, MstEventTypeEnum::Rescue, context, stamina(MstStaminaTypeEnum::Rescue));
    AddLatest<MstEscapeRecord>(list.Infos, MstEventTypeEnum::Escape, context, stamina(MstStaminaTypeEnum::Escape));
    AddLatest<MstWdRecord>(
        list.Infos, MstEventTypeEnum::WallDefense, context, stamina(MstStaminaTypeEnum::WallDefense));
    AddLatest<MstStoryTourRecord>(list.Infos, MstEventTypeEnum::StoryTour, context, nullptr);
    // Several season challenges can run side by side, so each gets its own entry, after those of
    // the other kinds.
    for (const auto& season :
        GetInfoStartToRewardEndList(context.Master.Get<MstSeasonChallengeRecord>(), context.Now()))
        Add<MstSeasonChallengeRecord>(
            list.Infos, MstEventTypeEnum::SeasonChallenge, season, stamina(MstStaminaTypeEnum::SeasonChallenge));
    return list;
}

} // namespace App
