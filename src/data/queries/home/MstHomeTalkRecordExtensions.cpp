/*
 * Picks what the home screen shows at this moment from the master tables: a background out of a
 * set, the lines that may be spoken, and the balloons and events now running. The time comes from
 * the QueryContext, so the choices follow the clock it carries. A background row has to pass an
 * hour test and an event test; a line has to pass its condition rows and then the view. The login
 * condition also writes: it stores the time of the greeting in AppPrefs.
 */
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"

#include "data/queries/event/EventTimeInfoList.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "records/master/home.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"

#include <algorithm>

namespace App
{

namespace
{

// The first wave is the row with the lowest SubId, whatever order the table gives them in; an
// event without waves yields false.
bool IsFirstWave(const QueryContext& context, int64_t eventId)
{
    const MstWdWaveScheduleRecord* first = nullptr;
    const auto waves = context.Master.Get<MstWdWaveScheduleRecord>().Each(eventId);
    for (const auto& wave : waves)
        if (!first || wave.SubId < first->SubId)
            first = &wave;
    return first && context.IsWithinPeriod(first->Start, first->End);
}

} // namespace

// The strict comparison keeps the earlier of two rows with equal Priority, and the hour and event
// tests run just for rows that would beat the current match. If no row fits, the result is null,
// and the caller has to be ready for that.
Ref<const MstHomeBackgroundRecord> GetMatchHomeBackgroundRecord(
    const List<Ref<const MstHomeBackgroundSetRecord>>& set, const QueryContext& context)
{
    const MstHomeBackgroundSetRecord* match = nullptr;
    for (const auto& row : set)
        if ((!match || row->Priority > match->Priority) && IsMatchTime(*row, context.Now())
            && IsMatchEvent(*row, GameSetting::WdHomeBg, context))
            match = row;
    return match ? context.Master.Get<MstHomeBackgroundRecord>().Get(match->HomeBackgroundId) : nullptr;
}

bool IsMatchTime(const MstHomeBackgroundSetRecord& row, Time now)
{
    const int32_t hour = Calendar::Of(now).Hour;
    // The end hour is excluded: 6 to 18 holds from 6 through 17. Equal hours take this branch and
    // match nothing, so a whole day needs 0 to 24.
    if (row.HourFrom <= row.HourTo)
        return row.HourFrom <= hour && hour < row.HourTo;
    // 22 to 5 holds at 22 and 23 and from 0 through 4; being past one bound is enough here, hence
    // the "or".
    return hour >= row.HourFrom || hour < row.HourTo; // over midnight
}

bool IsMatchEvent(const MstHomeBackgroundSetRecord& row, OptionData::WDHomeBgType wdHomeBg, const QueryContext& context)
{
    // Rows that aren't tied to a serial event pass whatever the player's setting and the wave say.
    if (!IsSerial(row.EventType))
        return true;
    const auto events = GetEventTimeInfoList(context);
    const EventTimeInfo* event = events.GetPlayableSerialEvent(context);
    if (!event || event->EventType != MstEventTypeEnum::WallDefense
        || context.Player->IsFunctionLocked(event->EventType) || !context.Player->IsDuringWallDefenseWave())
        return false;
    // START_ONLY narrows ON down to the period of the first wave; any other setting refuses the
    // row.
    return wdHomeBg == OptionData::WDHomeBgType::ON
        || (wdHomeBg == OptionData::WDHomeBgType::START_ONLY && IsFirstWave(context, event->EventId));
}

List<Ref<const MstHomeTalkRecord>> GetCondMatchRecords(
    int64_t talkSetId, int64_t styleId, int64_t backgroundId, const QueryContext& context)
{
    auto lines = List<Ref<const MstHomeTalkRecord>>::Empty();
    for (const auto& line : context.Master.Get<MstHomeTalkRecord>().GetSet(talkSetId))
    {
        // The view is asked last: a greeting that only fits another one is given away, too.
        bool isFitting = true;
        // A CondSetId below 1 stands for no conditions. Otherwise all rows of the set must hold,
        // and after a failure the && keeps the later ones from being asked, so a login row behind
        // a failed one doesn't use up the greeting.
        if (line->CondSetId >= 1)
            for (const auto& condition : context.Master.Get<MstHomeTalkConditionSetRecord>().Each(line->CondSetId))
                isFitting = isFitting && IsMatchCondition(condition, styleId, context);
        if (isFitting && (line->CondBackgroundId < 1 || line->CondBackgroundId == backgroundId))
            lines.push_back(line);
    }
    return Sorted(std::move(lines), &MstHomeTalkRecord::Priority);
}

bool IsMatchCondition(const MstHomeTalkConditionSetRecord& condition, int64_t styleId, const QueryContext& context)
{
    switch (condition.CondType)
    {
    case MstHomeTalkConditionTypeEnum::Rarity: return GetStyleRarityId(styleId, context) >= condition.RarityId;
    // The time is stored on success alone; a refused call leaves the old one in place.
    case MstHomeTalkConditionTypeEnum::Login:
        if (!SharedAppTimeUtil(context.Now()).IsNeedRelogin(AppPrefs::GetHomeTalkLastLoginTime()))
            return false;
        AppPrefs::SetHomeTalkLastLoginTime(context.Now());
        return true;
    default: return false;
    }
}

List<Ref<const MstHomeBalloonRecord>> GetCurrentBalloon(const QueryContext& context)
{
    // Read once, so that all balloons are judged by the same instant; one whose End is exactly now
    // is already gone.
    const Time now = context.Now();
    return context.Master.Get<MstHomeBalloonRecord>().FindAll(
        [&](const auto& balloon) { return balloon.Id > 0 && balloon.Start <= now && now < balloon.End; });
}

List<Ref<const MstHomeEventRecord>> GetCurrentHomeEvent(const QueryContext& context)
{
    const UserData* user = context.User();
    // Without a user nothing counts as read.
    const auto isRead = [user](int64_t eventId)
    { return user && FindFirst(user->HomeEvents, [&](const auto& read) { return read.ReadHomeEventId == eventId; }); };
    auto events = context.Master.Get<MstHomeEventRecord>().FindAll(
        [&](const auto& event)
        {
            return event.Id >= 1 && !isRead(event.Id) && IsQuestCleared(user, event.ConditionQuestId)
                && context.IsWithinPeriod(event.Start, event.End);
        });
    // The larger PriorityDesc comes first, 9 before 3; the stable sort leaves equal ones in the
    // order they were found.
    std::stable_sort(
        events.begin(), events.end(), [](const auto& a, const auto& b) { return a->PriorityDesc > b->PriorityDesc; });
    return events;
}

} // namespace App
