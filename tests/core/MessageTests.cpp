/*
 * Checks the message texts and the rules of time that choose between them. The fixture fills the
 * message tables with short rows and puts the server's clock an hour ahead of the local one, so
 * that a mix-up of the two clocks changes a result. Tables, clock difference and hooks are shared
 * by the whole program, which is why TearDown() empties them. The last test joins the parts: hooks
 * supply the login, the pause and the event, and the answer is a dialog with one of the texts.
 */
#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/DateTimeOffsetExtensions.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "engine/Clock.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

class MessageTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        using enum MstMessageTypeEnum;
        auto& master = MasterdataAccessor::Instance();
        // Retry has two rows, of which the first must win, and AutoEdit has none. The time formats
        // pick their arguments by number, so one text can leave out the date.
        Put<MstMessageRecord>(master,
            {{.MsgType = Retry, .Ja = "Retry"}, {.MsgType = Retry, .Ja = "a second one"},
                {.MsgType = MsgError, .Ja = "Sorry"}, {.MsgType = MsgRelogin, .Ja = "new day"},
                {.MsgType = MsgDetectLongSuspend, .Ja = "long away"}, {.MsgType = MsgBundleListUpdate, .Ja = "event"},
                {.MsgType = TimeYmdHms, .Ja = "{0}-{1:D2}-{2:D2} {3:D2}:{4:D2}:{5:D2}"},
                {.MsgType = TimeYmdHm_JP, .Ja = "by {3:D2}:{4:D2}"}, {.MsgType = DaysUntilFinish, .Ja = "{0} days"},
                {.MsgType = HoursUntilFinish, .Ja = "{0} hours"}, {.MsgType = MinutesUntilFinish, .Ja = "{0} minutes"},
                {.MsgType = Days, .Ja = "d"}, {.MsgType = Hours, .Ja = "h"}, {.MsgType = Minutes, .Ja = "min"},
                {.MsgType = Seconds, .Ja = "s"}, {.MsgType = Tuesday, .Ja = "Tue"}});
        Put<MstResCodeMessageRecord>(master, {{.Id = 1, .ResCode = 7, .Ja = "Locked"}, {.Id = 2, .ResCode = 8}});
        Clock::Start(true);
        // The offset of 540 minutes makes 18:00 here the same moment as 09:00 without an offset.
        Clock::SetNow(MakeTime(2026, 12, 22, 18, 0, 0, 540)); // a Tuesday
        TimeUtil::SetServerTime(MakeTime(2026, 12, 22, 10)); // an hour ahead
    }
    void TearDown() override
    {
        Put<MstMessageRecord>(MasterdataAccessor::Instance(), {});
        Put<MstResCodeMessageRecord>(MasterdataAccessor::Instance(), {});
        TimeUtil::ServerTimeDiff = {};
        CoreHooks::LastLoginServerTime = {};
        CoreHooks::TakeSuspendStartTime = {};
        CoreHooks::GetNeedInitContribution = {};
        CoreHooks::OpenReturnToTitleDialog = {};
        CoreHooks::IsServiceEnd = {};
    }
};

} // namespace

TEST_F(MessageTest, ReadsTheTables)
{
    EXPECT_EQ(Message::Get(MstMessageTypeEnum::Retry), "Retry");
    EXPECT_EQ(Message::Get(MstMessageTypeEnum::AutoEdit), "");
    EXPECT_EQ(Message::Get(MstMessageTypeEnum::DaysUntilFinish, {3}), "3 days");
    EXPECT_EQ(Message::Get(MstMessageTypeEnum::DaysUntilFinish, {}), "") << "the text wants an argument";
    EXPECT_EQ(Message::GetClientError(Message::ClientErrorCode::MergeUserDataFail), "Sorry (-1000)");

    // Code 1 has no row and gives nothing. Code 7 has its own text, which gains the number on
    // request. Code 8 has a row without a text: it falls back to the general error, or to the bare
    // number if the code was asked for. The client code -1001 has no row either, but still gets
    // the general error.
    const struct
    {
        int32_t Code;
        std::string Text, WithCode;
    } cases[] = {
        {1, "", ""}, {7, "Locked", "Locked (7)"}, {8, "Sorry (8)", "(8)"}, {-1001, "Sorry (-1001)", "Sorry (-1001)"}};
    for (const auto& [code, text, withCode] : cases)
    {
        EXPECT_EQ(Message::GetByResCode(code), text);
        EXPECT_EQ(Message::GetByResCode(code, true), withCode);
    }
}

TEST_F(MessageTest, TheServersClockDecides)
{
    // Equality holds because the clock stands still within a frame; NextFrame() moves it on.
    EXPECT_EQ(TimeUtil::ServerTime(), MakeTime(2026, 12, 22, 10));
    Clock::NextFrame();
    EXPECT_GT(TimeUtil::ServerTime(), MakeTime(2026, 12, 22, 10));
    Clock::SetNow(MakeTime(2026, 12, 22, 9));
    // The server is an hour ahead, so its 12:00 comes when the local clock shows 11:00.
    EXPECT_EQ(TimeUtil::GetLocalServerTime(MakeTime(2026, 12, 22, 12)).Ticks, MakeTime(2026, 12, 22, 11).Ticks);
    EXPECT_EQ(TimeUtil::ToUnixTime(TimeUtil::FromUnixTime(1'800'000'000)), 1'800'000'000);

    // One tick to either side is the smallest step, which tests the bounds themselves. A period
    // includes its start but not its end, whereas IsBetween() accepts its end too.
    const Time now = TimeUtil::ServerTime(), past = now - Span{1}, future = now + Span{1};
    EXPECT_TRUE(AppTimeUtil::IsWithinPeriod(now, future));
    EXPECT_FALSE(AppTimeUtil::IsWithinPeriod(past, now)) << "the end does not belong to it";
    EXPECT_TRUE(IsBetween(now, past, now));
    EXPECT_FALSE(AppTimeUtil::IsWithinPeriod(past));
    EXPECT_TRUE(AppTimeUtil::IsWithinPeriod(DateTimeDef::PelDateTimeMin, DateTimeDef::PelDateTimeMax));
}

TEST_F(MessageTest, WritesTimes)
{
    // Written nine hours later than given: 15:06 on the 4th becomes 00:06 on the 5th.
    const Time time = MakeTime(2026, 3, 4, 15, 6, 7);
    EXPECT_EQ(AppTimeUtil::GetYmdHmsString(time), "2026-03-05 00:06:07");
    EXPECT_EQ(AppTimeUtil::GetYmdHmStringJP(time), "by 00:06");
    // The weekday is taken without that shift, which would have made 23:00 on Tuesday a Wednesday.
    EXPECT_EQ(GetDayofweekString(MakeTime(2026, 12, 22, 23)), "Tue");

    // The four strings are two neighbouring units, each a number and its label, and smaller units
    // are cut off: 3659 seconds are 1 h 0 min. Below a minute the first pair is empty. The single
    // text names just the largest unit and doesn't go below "1 minutes", even when the end has
    // passed.
    const struct
    {
        int64_t Seconds;
        std::array<std::string, 4> Strings;
        std::string Text;
    } cases[] = {
        {25 * 3600 + 30 * 60, {"1", "d", "1", "h"}, "1 days"},
        {24 * 3600, {"1", "d", "0", "h"}, "1 days"},
        {3600 + 59, {"1", "h", "0", "min"}, "1 hours"},
        {61, {"1", "min", "1", "s"}, "1 minutes"},
        {30, {"", "", "30", "s"}, "1 minutes"},
        {-90, {"", "", "0", "s"}, "1 minutes"},
    };
    for (const auto& [seconds, strings, text] : cases)
    {
        // Built from the server's time, against which the remainder is counted. No frame runs in
        // this loop, so nothing is lost in between.
        const Time end = TimeUtil::ServerTime() + Span{seconds * TicksPerSecond};
        EXPECT_EQ(AppTimeUtil::GetRemainingStrings(end), strings) << seconds;
        EXPECT_EQ(AppTimeUtil::GetRemainingString(end), text) << seconds;
    }
}

TEST_F(MessageTest, ANewGameDayLeadsBackToTheTitle)
{
    // Both stamps have the same date, but the game day turns between them and not at midnight, so
    // 01:59 still belongs to the day before.
    const Time today = MakeTime(2026, 12, 22, 3), yesterday = MakeTime(2026, 12, 22, 1, 59);
    // The pause matters on a new day alone, and is long from exactly 60 minutes on. An event is
    // announced even on the same day, and the end of the service silences everything.
    const struct
    {
        const char* Name;
        Time LastLogin;
        int64_t SuspendedFor; // minutes, or none
        int64_t Event;
        bool IsServiceEnd;
        std::string Says;
    } cases[] = {
        {"the same day", today, 120, 0, false, ""},
        {"the next day", yesterday, 0, 0, false, "new day"},
        {"after a long pause", yesterday, 60, 0, false, "long away"},
        {"after a short pause", yesterday, 59, 0, false, "new day"},
        {"an event waits for its start", today, 0, 5, false, "event"},
        {"the service has ended", yesterday, 0, 5, true, ""},
    };
    for (const auto& [name, lastLogin, suspendedFor, event, isServiceEnd, says] : cases)
    {
        std::string told;
        // Measured on the local clock. Against the server's, an hour ahead, the pause of 59
        // minutes would look like 119 and count as long.
        Time suspended = suspendedFor ? TimeUtil::LocalTime() - Span{suspendedFor * TicksPerMinute} : Time();
        // Some of these hooks refer to variables of this pass, so they must not be called after
        // it. The next pass replaces them, and TearDown() drops the last ones.
        CoreHooks::LastLoginServerTime = {this, [=] { return lastLogin; }};
        CoreHooks::TakeSuspendStartTime = {this, [&] { return std::exchange(suspended, {}); }};
        CoreHooks::GetNeedInitContribution = {this, [=](Time) { return event; }};
        CoreHooks::IsServiceEnd = {this, [=] { return isServiceEnd; }};
        CoreHooks::OpenReturnToTitleDialog = {this, [&](std::string text) { told += text; }};
        int started = 0;
        // The result is true exactly when a dialog was opened, and the callback then runs once.
        EXPECT_EQ(AppTimeUtil::CheckReloginDialog({this, [&] { ++started; }}), !says.empty()) << name;
        EXPECT_EQ(told, says) << name;
        EXPECT_EQ(started, says.empty() ? 0 : 1) << name;
        // The suspend time is taken even when no dialog appears, so it can't count again at a
        // later check.
        EXPECT_EQ(suspended, Time()) << name;
    }
}
