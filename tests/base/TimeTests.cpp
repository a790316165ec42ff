#include "base/Time.hpp"
#include "tests/Main.hpp"

using namespace Shared;

TEST(Time, ReadsTheCalendar)
{
    struct Case
    {
        int Year, Month, Day, Weekday;
    };
    for (const auto& [year, month, day, weekday] :
        {Case{1, 1, 1, 1}, {1970, 1, 1, 4}, {2000, 2, 29, 2}, {2026, 12, 22, 2}, {2100, 3, 1, 1}, {9999, 12, 31, 5}})
    {
        const Calendar calendar = Calendar::Of(MakeTime(year, month, day, 23, 59, 58));
        EXPECT_EQ(calendar.Year, year);
        EXPECT_EQ(calendar.Month, month);
        EXPECT_EQ(calendar.Day, day);
        EXPECT_EQ(calendar.Weekday, weekday) << year;
        EXPECT_EQ(calendar.Second, 58);
    }
    EXPECT_EQ(MakeTime(1970, 1, 1).Ticks, 621'355'968'000'000'000);
    EXPECT_EQ(MakeTime(1970, 1, 1), UnixEpoch);
    EXPECT_EQ(DaysInMonth(2024, 2), 29);
    EXPECT_EQ(DaysInMonth(2023, 12), 31);
}

TEST(Time, ComparesMoments)
{
    const Time tokyo = MakeTime(2026, 1, 1, 9, 0, 0, 540);
    EXPECT_EQ(tokyo, MakeTime(2026, 1, 1));
    EXPECT_EQ(tokyo.At(0).Ticks, MakeTime(2026, 1, 1).Ticks);
    EXPECT_LT(tokyo, MakeTime(2026, 1, 1, 0, 0, 1));
}
