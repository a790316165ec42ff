/*
 * Plans the reminders for the time when the player is away: invitations to come back and notes
 * that stamina is full. Schedule() can be called again and again, because each part cancels its
 * old reminders before it decides on new ones. The texts and waits come from the rows of the
 * master data, the permission from the player's options. What remains goes through Remind() to
 * AppNotification.
 */
#include "platform/notice/CommonNotification.hpp"

#include "base/Log.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/StringDefine.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/event/EventTimeInfoList.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/Clock.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "platform/notice/AppNotification.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/home.hpp"
#include "records/master/map.hpp"
#include "records/master/player.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"
#include "storage/MasterdataManager.hpp"

#include <algorithm>
#include <initializer_list>
#include <optional>

namespace App::CommonNotification
{

namespace
{

using Row = MstNotificationLocalParamRecord;
using Local = MstNotificationLocalEnum;

// Stamina that is full within five seconds isn't worth a reminder.
constexpr Span LeastWait{5 * TicksPerSecond};

// A row of a town's stairs invites until the player has reached their end.
bool IsEligible(const Row& row)
{
    if (row.CondWorldLayerId < 1)
        return true;
    const auto map = GetRecord(Master().Get<MstMapRecord>(), row.CondWorldLayerId, MstQuestDifficultyEnum::Origin);
    const auto held = map ? GetMapData(&Hub()->User(), map->Id, MstQuestDifficultyEnum::Origin) : nullptr;
    // A map that isn't found rules the row out, while a map without user data counts as not
    // finished and keeps it in.
    return map && !(held && held->Clear);
}

void Remind(Local localType, Span wait, const std::string& text) // unless the service has ended by then
{
    // The end of the service is judged by the server's time, the reminder is set by the local
    // clock. `wait` is a length of time and so fits both.
    if (!IsServiceEnd(Hub<ServiceEnd>()->GetRefundPeriodStatus(TimeUtil::ServerTime() + wait)))
        AppNotification::Schedule(localType, Clock::Now() + wait, text);
}

void ScheduleInviteGameImpl(bool isGroupA)
{
    const auto rows = Master().Get<Row>().FindAll(
        [isGroupA](const Row& row) { return IsInviteGame(row.Local) && IsInviteGameA(row.Local) == isGroupA; });
    for (const auto& row : Sorted(rows, &Row::Priority))
    {
        // A row without a wait of at least one hour, without a fitting map or without a usable
        // text gives way to the next one by priority.
        const std::string text = row->AwakeHour >= 1 && IsEligible(*row) ? FormatMessage(row->Message) : "";
        if (text.empty())
            continue;
        Remind(row->Local, Span{row->AwakeHour * TicksPerHour}, text);
        return; // one of each group waits
    }
}

void ScheduleInviteGame()
{
    // Comes before the look at the option, so that switching it off also removes invitations that
    // already wait.
    for (const EnumMember& localType : ValuesOf<Local>())
        if (IsInviteGame(Local(localType.Value)))
            AppNotification::CancelSchedule(Local(localType.Value));
    if (!GameSetting::IsOn(MstOptionFlags::NotificationOperator))
        return;
    ScheduleInviteGameImpl(true);
    ScheduleInviteGameImpl(false);
}

void ScheduleStaminaFull(Local localType, const StaminaData* stamina, std::optional<Time> limitTime)
{
    // Cancelled before any check: when stamina is no longer due, the old reminder must not stay
    // behind.
    AppNotification::CancelSchedule(localType);
    const auto row = Master().Get<Row>().Find([localType](const Row& one) { return one.Local == localType; });
    if (!row || !stamina || !GameSetting::IsOn(MstOptionFlags::NotificationStamina))
        return;
    const Span wait = stamina->StaminaRefillTime - TimeUtil::ServerTime();
    // Nothing is planned when stamina already overflows or when an event ends first: with a refill
    // at 18:00 and an end at 17:00 the player could no longer use it.
    if (wait >= LeastWait && stamina->OverflowStamina < 1 && (!limitTime || stamina->StaminaRefillTime < *limitTime))
        Remind(localType, wait, FormatMessage(row->Message));
}

void ScheduleStaminaFull(Local localType, std::initializer_list<MstEventTypeEnum> events)
{
    const auto all = EventWindows::GetEventTimeInfoList(true);
    // Takes the first playable event of the given types that has stamina of its own.
    const auto event = std::ranges::find_if(all.Infos, [&events](const EventTimeInfo& one)
        { return one.StaminaData && one.IsPlayable() && std::ranges::find(events, one.EventType) != events.end(); });
    const bool isOn = event != all.Infos.end();
    // Without such an event the null stamina makes the call cancel only. The raw pointer stays
    // valid because `all` lives until the end of this function.
    ScheduleStaminaFull(
        localType, isOn ? event->StaminaData.get() : nullptr, isOn ? std::optional(event->EndTime) : std::nullopt);
}

} // namespace

void Schedule()
{
    const auto hub = Hub<ServiceEnd>();
    const auto tables = MasterdataManager::Instance();
    // Returns before anything is cancelled, so earlier reminders stay as they are while the tables
    // are busy.
    if (!hub || hub->IsServiceEnd() || !tables || tables->IsBusy())
        return;
    try
    {
        using enum MstEventTypeEnum;
        ScheduleInviteGame();
        ScheduleStaminaFull(Local::StaminaFullMain, GetStaminaData(MstStaminaTypeEnum::Main).get(), std::nullopt);
        ScheduleStaminaFull(Local::StaminaFullEvent, {Rescue, Escape, WallDefense});
        ScheduleStaminaFull(Local::StaminaFullSeasonChallenge, {SeasonChallenge});
    }
    catch (const std::exception& error) // the game goes behind others all the same
    {
        Log::Warning("phone", "no reminders: ", error.what());
    }
}

std::string FormatMessage(std::string message)
{
    if (!StringDefine::IsExistHeroNamePattern(message))
        return message;
    std::string name = AppPrefs::GetLatestHeroName();
    if (name.empty())
        name = GetDefaultHeroName(Master().Get<MstCharaRecord>());
    // Without any name the text is empty rather than left with its placeholder. Invitations then
    // try the next row, and AppNotification::Schedule() ignores an empty text.
    return name.empty() ? "" : StringDefine::ReplaceHeroName(std::move(message), name);
}

} // namespace App::CommonNotification
