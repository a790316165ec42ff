#include "data/rules/time/DateTimeDef.hpp"
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/text.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(SharedAppTimeUtil, ChangesTheGameDayAtTwo)
{
    struct Case
    {
        Time A, B;
        bool IsSameDay;
    };
    for (const auto& [a, b, isSameDay] : {Case{MakeTime(2024, 3, 1, 2), MakeTime(2024, 3, 2, 1, 59, 59), true},
             {MakeTime(2024, 3, 1, 1, 59, 59), MakeTime(2024, 3, 2, 1, 59, 59), false},
             {MakeTime(2024, 3, 1, 10, 59, 0, 540), MakeTime(2024, 3, 1, 11, 0, 0, 540), false}, {{}, {}, true},
             {{}, {1}, false}})
        EXPECT_EQ(SharedAppTimeUtil(b).IsTodayOrigin(a), isSameDay) << a.Ticks;

    EXPECT_EQ(SharedAppTimeUtil::GetNextReloginTime(MakeTime(2024, 3, 1, 1, 59, 59)), MakeTime(2024, 3, 1, 2));
    EXPECT_EQ(SharedAppTimeUtil::GetNextReloginTime(MakeTime(2024, 3, 1, 11, 0, 0, 540)), MakeTime(2024, 3, 2, 2));
    const Time next = MakeTime(2024, 3, 2, 2);
    EXPECT_FALSE(SharedAppTimeUtil(next).IsNeedRelogin(MakeTime(2024, 3, 1, 5)));
    EXPECT_TRUE(SharedAppTimeUtil(next + Span{1}).IsNeedRelogin(MakeTime(2024, 3, 1, 5)));
}

TEST(DayOfWeek, IsTheOneThatPlayersSee)
{
    MasterdataAccessor master;
    Put<MstMessageRecord>(master, {{.MsgType = MstMessageTypeEnum::WednesdayFull, .Ja = {"Wednesday"}}});
    const Time tuesdayNight = MakeTime(2026, 12, 22, 15); // Wednesday at +09:00
    const MstDayOfWeekRecord wednesdays{.Wednesday = 1}, tuesdays{.Tuesday = 1};
    EXPECT_TRUE(IsEnable(&wednesdays, tuesdayNight));
    EXPECT_FALSE(IsEnable(&tuesdays, tuesdayNight));
    EXPECT_TRUE(IsEnable(&tuesdays, tuesdayNight - Span{1}));
    EXPECT_EQ(GetDisplayName(MstDayOfWeekTypeEnum::WEDNESDAY, master), "Wednesday");
    EXPECT_EQ(GetDisplayName(MstDayOfWeekTypeEnum(7), master), "");
}

TEST(SharedAppTimeUtil, JudgesPeriods)
{
    const Time now = MakeTime(2024, 5, 31, 14, 30), later = now + Span{1};
    EXPECT_TRUE(SharedAppTimeUtil(now).IsBetweenNow(now, now));
    EXPECT_FALSE(SharedAppTimeUtil(later).IsBetweenNow(now, now));
    EXPECT_FALSE(SharedAppTimeUtil(now).IsBetweenNow(now, std::nullopt)) << "no open end";

    const Time deleted = SharedAppTimeUtil(now).GetAccountDeleteTime();
    EXPECT_EQ(deleted.Ticks, MakeTime(2024, 6, 15).Ticks);
    EXPECT_EQ(deleted.OffsetMinutes, 540);

    EXPECT_EQ(DateTimeDef::PelDateTimeMin, MakeTime(1999, 12, 31, 15));
    EXPECT_TRUE(DateTimeDef::IsInfinity(MakeTime(2099, 12, 31, 15)));
    EXPECT_FALSE(DateTimeDef::IsInfinity(MakeTime(2099, 12, 31, 15) - Span{1}));
}
