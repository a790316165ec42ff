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

bool IsFirstWave(const QueryContext& context, int64_t eventId)
{
    const MstWdWaveScheduleRecord* first = nullptr;
    const auto waves = context.Master.Get<MstWdWaveScheduleRecord>().Each(eventId);
    for (const auto& wave : waves)
        if (!first || wave.SubId < first->SubId)
            first = &wave;
    return first && context.IsWithinPeriod(first->Start, first->End);
}

// Every condition of a line's set; `isLogin` becomes true when one asks for the day's greeting.
bool AreConditionsMet(const QueryContext& context, int64_t setId, int64_t styleId, bool canGreet, bool& isLogin)
{
    if (setId < 1)
        return true;
    for (const auto& condition : context.Master.Get<MstHomeTalkConditionSetRecord>().Each(setId))
        switch (condition.CondType)
        {
        case MstHomeTalkConditionTypeEnum::Rarity:
            if (GetStyleRarityId(styleId, context) < condition.RarityId)
                return false;
            break;
        case MstHomeTalkConditionTypeEnum::Login:
            if (!canGreet)
                return false;
            isLogin = true;
            break;
        default: return false;
        }
    return true;
}

} // namespace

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
    if (row.HourFrom <= row.HourTo)
        return row.HourFrom <= hour && hour < row.HourTo;
    return hour >= row.HourFrom || hour < row.HourTo; // over midnight
}

bool IsMatchEvent(const MstHomeBackgroundSetRecord& row, OptionData::WDHomeBgType wdHomeBg, const QueryContext& context)
{
    if (!IsSerial(row.EventType))
        return true;
    const auto events = GetEventTimeInfoList(context);
    const EventTimeInfo* event = events.GetPlayableSerialEvent(context);
    if (!event || event->EventType != MstEventTypeEnum::WallDefense
        || context.Player->IsFunctionLocked(event->EventType) || !context.Player->IsDuringWallDefenseWave())
        return false;
    return wdHomeBg == OptionData::WDHomeBgType::ON
        || (wdHomeBg == OptionData::WDHomeBgType::START_ONLY && IsFirstWave(context, event->EventId));
}

HomeTalks GetCondMatchRecords(
    int64_t talkSetId, int64_t styleId, int64_t backgroundId, bool isGreeting, const QueryContext& context)
{
    HomeTalks talks{List<Ref<const MstHomeTalkRecord>>::Empty()};
    for (const auto& line : context.Master.Get<MstHomeTalkRecord>().GetSet(talkSetId))
    {
        bool isLogin = false;
        if ((line->CondBackgroundId >= 1 && line->CondBackgroundId != backgroundId)
            || !AreConditionsMet(context, line->CondSetId, styleId, isGreeting && !talks.HasGreeting, isLogin))
            continue;
        talks.Lines.push_back(line);
        talks.HasGreeting |= isLogin;
    }
    talks.Lines = Sorted(std::move(talks.Lines), &MstHomeTalkRecord::Priority);
    return talks;
}

List<Ref<const MstHomeTalkRecord>> GetHomeTalks(
    int64_t talkSetId, int64_t styleId, int64_t backgroundId, const QueryContext& context)
{
    const Time now = context.Now();
    const bool isGreeting = SharedAppTimeUtil(now).IsNeedRelogin(AppPrefs::GetHomeTalkLastLoginTime());
    HomeTalks talks = GetCondMatchRecords(talkSetId, styleId, backgroundId, isGreeting, context);
    if (talks.HasGreeting)
        AppPrefs::SetHomeTalkLastLoginTime(now);
    return std::move(talks.Lines);
}

List<Ref<const MstHomeBalloonRecord>> GetCurrentBalloon(const QueryContext& context)
{
    const Time now = context.Now();
    return context.Master.Get<MstHomeBalloonRecord>().FindAll(
        [&](const auto& balloon) { return balloon.Id > 0 && balloon.Start <= now && now < balloon.End; });
}

List<Ref<const MstHomeEventRecord>> GetCurrentHomeEvent(const QueryContext& context)
{
    const UserData* user = context.User();
    const auto isRead = [user](int64_t eventId)
    { return user && FindFirst(user->HomeEvents, [&](const auto& read) { return read.ReadHomeEventId == eventId; }); };
    auto events = context.Master.Get<MstHomeEventRecord>().FindAll(
        [&](const auto& event)
        {
            return event.Id >= 1 && !isRead(event.Id) && IsQuestCleared(user, event.ConditionQuestId)
                && context.IsWithinPeriod(event.Start, event.End);
        });
    std::stable_sort(
        events.begin(), events.end(), [](const auto& a, const auto& b) { return a->PriorityDesc > b->PriorityDesc; });
    return events;
}

} // namespace App
