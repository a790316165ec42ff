#pragma once
#include <compare>
#include <cstdint>

namespace Shared
{

constexpr int64_t TicksPerSecond = 10'000'000;
constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
constexpr int64_t TicksPerDay = 24 * TicksPerHour;

struct Span
{
    int64_t Ticks = 0; // of 100 ns

    constexpr double Seconds() const { return double(Ticks) / double(TicksPerSecond); }
    constexpr auto operator<=>(const Span&) const = default;
};

// A reading of a clock somewhere, and how far that clock is ahead of UTC. The zero value is the year 1.
// Two times compare by the moment they name; the same moment read on two clocks is equal.
struct Time
{
    int64_t Ticks = 0; // of 100 ns, since 0001-01-01 00:00 on that clock
    int16_t OffsetMinutes = 0;

    constexpr int64_t UtcTicks() const { return Ticks - OffsetMinutes * TicksPerMinute; }
    constexpr Time At(int16_t offsetMinutes) const
    {
        return {UtcTicks() + offsetMinutes * TicksPerMinute, offsetMinutes};
    }
    constexpr std::strong_ordering operator<=>(const Time& other) const { return UtcTicks() <=> other.UtcTicks(); }
    constexpr bool operator==(const Time& other) const { return UtcTicks() == other.UtcTicks(); }

    constexpr Time operator+(Span span) const { return {Ticks + span.Ticks, OffsetMinutes}; }
    constexpr Time operator-(Span span) const { return {Ticks - span.Ticks, OffsetMinutes}; }
    constexpr Span operator-(const Time& other) const { return {UtcTicks() - other.UtcTicks()}; }
};

constexpr Time UnixEpoch{719'162 * TicksPerDay}; // 1970-01-01

// The parts of a clock reading.
struct Calendar
{
    int Year = 1, Month = 1, Day = 1, Hour = 0, Minute = 0, Second = 0;
    int Weekday = 1; // 0 is Sunday

    static Calendar Of(const Time& time);
};

Time MakeTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int16_t offsetMinutes = 0);
int DaysInMonth(int year, int month);

} // namespace Shared
