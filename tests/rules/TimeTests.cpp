#include "data/rules/time/DateTimeDef.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "tests/Main.hpp"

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
