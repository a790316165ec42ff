/*
 * Compares the server's time with logins, periods and end dates, and turns times into localized
 * text. CheckReloginDialog is the path that acts: it asks CheckRelogin, runs the caller's callback
 * and then opens the dialog with the reason it picked. Date texts are converted to the device's
 * clock first, while remaining times are counted from the server's.
 */
#include "core/time/AppTimeUtil.hpp"

#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "engine/Clock.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>
#include <cstdlib>

namespace App::AppTimeUtil
{

namespace
{

constexpr int64_t LongSuspend = 60 * TicksPerMinute;

// What is left, in whole days and the whole parts below; nothing is less than 0.
struct Remaining
{
    explicit Remaining(Time end)
    {
        // An end that has passed is raised to 0 here, so that no part below turns negative. With 1
        // day, 3 hours and 20 minutes left, the ticks hold 27 whole hours, and % 24 leaves 3 of
        // them beside the day.
        const int64_t ticks = std::max<int64_t>((end - TimeUtil::ServerTime()).Ticks, 0);
        Days = ticks / TicksPerDay;
        Hours = ticks / TicksPerHour % 24;
        Minutes = ticks / TicksPerMinute % 60;
        Seconds = ticks / TicksPerSecond % 60;
    }
    int64_t Days, Hours, Minutes, Seconds;
};

} // namespace

Time GetNextReloginTime(Time time) { return SharedAppTimeUtil::GetNextReloginTime(time); }

bool CheckRelogin()
{
    // The hook for the last login may be unset, so it is tested before the call below. Without it,
    // or after the service's end, no login is asked for.
    if (!EnableCheckRelogin || !CoreHooks::LastLoginServerTime || CoreHooks::IsServiceEnd())
        return false;
    return SharedAppTimeUtil(TimeUtil::ServerTime()).IsNeedRelogin(CoreHooks::LastLoginServerTime())
        || CheckContributionEventInit();
}

bool CheckContributionEventInit()
{
    // This has a switch of its own, but when CheckRelogin asks, EnableCheckRelogin must be on too.
    return EnableCheckContributionEventInit && CoreHooks::GetNeedInitContribution(TimeUtil::ServerTime()) > 0;
}

bool CheckReloginDialog(const Callback<void()>& onStart)
{
    // Taken before the check and thus on every call, even when no new login is due.
    const Time suspended = CoreHooks::TakeSuspendStartTime();
    if (!CheckRelogin())
        return false;
    // Runs only once the return to the title is certain, and before the dialog opens, so the
    // caller can stop its work first.
    onStart();

    MstMessageTypeEnum reason = MstMessageTypeEnum::MsgRelogin;
    // The device's clock may have been set back meanwhile, so the distance counts in both
    // directions; exactly 60 minutes are already long. A default time skips the test. This reason
    // comes first and wins over a contribution event that is due as well.
    if (suspended != Time() && std::abs((TimeUtil::LocalTime() - suspended).Ticks) >= LongSuspend)
        reason = MstMessageTypeEnum::MsgDetectLongSuspend;
    else if (CheckContributionEventInit())
        reason = MstMessageTypeEnum::MsgBundleListUpdate;
    CoreHooks::OpenReturnToTitleDialog(Message::Get(reason));
    return true;
}

bool IsWithinPeriod(Time start, Time end) { return DateTimeDef::IsWithinPeriod(TimeUtil::ServerTime(), start, end); }

bool IsWithinPeriod(Time end) { return IsWithinPeriod(Time(), end); }

std::string GetYmdHmsString(Time time)
{
    const Calendar at = Calendar::Of(Clock::ToLocal(time));
    return Message::Get(MstMessageTypeEnum::TimeYmdHms, {at.Year, at.Month, at.Day, at.Hour, at.Minute, at.Second});
}

std::string GetYmdHmString(Time time)
{
    const Calendar at = Calendar::Of(Clock::ToLocal(time));
    return Message::Get(MstMessageTypeEnum::TimeYmdHm, {at.Year, at.Month, at.Day, at.Hour, at.Minute});
}

std::string GetYmdHmStringJP(Time time)
{
    const Calendar at = Calendar::Of(Clock::ToLocal(time));
    return Message::Get(MstMessageTypeEnum::TimeYmdHm_JP, {at.Year, at.Month, at.Day, at.Hour, at.Minute});
}

std::string GetYmdString(Time time)
{
    const Calendar at = Calendar::Of(Clock::ToLocal(time));
    return Message::Get(MstMessageTypeEnum::TimeYmd, {at.Year, at.Month, at.Day});
}

std::string GetMdString(Time time)
{
    const Calendar at = Calendar::Of(Clock::ToLocal(time));
    return Message::Get(MstMessageTypeEnum::TimeMd, {at.Month, at.Day});
}

std::string GetMdHmString(Time time)
{
    const Calendar at = Calendar::Of(Clock::ToLocal(time));
    return Message::Get(MstMessageTypeEnum::TimeMdHm, {at.Month, at.Day, at.Hour, at.Minute});
}

std::array<std::string, 4> GetRemainingStrings(Time end)
{
    const Remaining left(end);
    const std::string days = Message::Get(MstMessageTypeEnum::Days), hours = Message::Get(MstMessageTypeEnum::Hours),
                      minutes = Message::Get(MstMessageTypeEnum::Minutes),
                      seconds = Message::Get(MstMessageTypeEnum::Seconds);
    // The pair begins with the largest unit that isn't 0, and the smaller one is shown even at 0:
    // exactly 2 days give "2" and "0" with their units.
    if (left.Days > 0)
        return {std::to_string(left.Days), days, std::to_string(left.Hours), hours};
    if (left.Hours > 0)
        return {std::to_string(left.Hours), hours, std::to_string(left.Minutes), minutes};
    if (left.Minutes > 0)
        return {std::to_string(left.Minutes), minutes, std::to_string(left.Seconds), seconds};
    return {"", "", std::to_string(left.Seconds), seconds};
}

std::string GetRemainingString(Time end)
{
    const Remaining left(end);
    // Only the largest unit is told, rounded down: 1 day and 23 hours read as 1 day.
    if (left.Days > 0)
        return Message::Get(MstMessageTypeEnum::DaysUntilFinish, {left.Days});
    if (left.Hours > 0)
        return Message::Get(MstMessageTypeEnum::HoursUntilFinish, {left.Hours});
    // Less than a minute, and an end that has passed, still read as 1 minute.
    return Message::Get(MstMessageTypeEnum::MinutesUntilFinish, {std::max<int64_t>(left.Minutes, 1)});
}

} // namespace App::AppTimeUtil
