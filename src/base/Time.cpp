#include "base/Time.hpp"

namespace Shared
{

namespace
{

constexpr int64_t DaysToMarch1 = 306; // from 0000-03-01, where the counting below starts, to 0001-01-01

// Days since 0001-01-01, after the usual trick of letting the year begin in March.
int64_t DaysOf(int year, int month, int day)
{
    const int64_t y = month <= 2 ? year - 1 : year;
    const int64_t era = (y >= 0 ? y : y - 399) / 400;
    const int64_t yearOfEra = y - era * 400;
    const int64_t dayOfYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return era * 146'097 + yearOfEra * 365 + yearOfEra / 4 - yearOfEra / 100 + dayOfYear - DaysToMarch1;
}

} // namespace

Calendar Calendar::Of(const Time& time)
{
    int64_t days = time.Ticks / TicksPerDay, ticks = time.Ticks % TicksPerDay;
    if (ticks < 0)
        --days, ticks += TicksPerDay;
    const int64_t seconds = ticks / TicksPerSecond;

    const int64_t shifted = days + DaysToMarch1;
    const int64_t era = (shifted >= 0 ? shifted : shifted - 146'096) / 146'097;
    const int64_t dayOfEra = shifted - era * 146'097;
    const int64_t yearOfEra = (dayOfEra - dayOfEra / 1'460 + dayOfEra / 36'524 - dayOfEra / 146'096) / 365;
    const int64_t dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    const int64_t month = (5 * dayOfYear + 2) / 153;

    Calendar calendar;
    calendar.Month = int(month < 10 ? month + 3 : month - 9);
    calendar.Year = int(yearOfEra + era * 400 + (calendar.Month <= 2));
    calendar.Day = int(dayOfYear - (153 * month + 2) / 5 + 1);
    calendar.Hour = int(seconds / 3600);
    calendar.Minute = int(seconds / 60 % 60);
    calendar.Second = int(seconds % 60);
    calendar.Weekday = int(((days + 1) % 7 + 7) % 7); // 0001-01-01 was a Monday
    return calendar;
}

Time MakeTime(int year, int month, int day, int hour, int minute, int second, int16_t offsetMinutes)
{
    const int64_t seconds = DaysOf(year, month, day) * 86'400 + hour * 3600 + minute * 60 + second;
    return {seconds * TicksPerSecond, offsetMinutes};
}

int DaysInMonth(int year, int month)
{
    return int(DaysOf(month == 12 ? year + 1 : year, month == 12 ? 1 : month + 1, 1) - DaysOf(year, month, 1));
}

} // namespace Shared
