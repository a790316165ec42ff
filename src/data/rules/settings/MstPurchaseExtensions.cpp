/*
 * Works out the period of a monthly purchase limit and a player's age, both from calendar fields
 * read at a fixed offset.
 */
#include "data/rules/settings/MstPurchaseExtensions.hpp"

#include "records/master/shop.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

// Months count on from year 0, so that the one before January is no special case.
Time StartOfMonth(int month, const Calendar& separation)
{
    const int year = month / 12, monthOfYear = month % 12 + 1;
    const int day = std::min(separation.Day, DaysInMonth(year, monthOfYear)); // the 31st is the last day of any month
    return MakeTime(year, monthOfYear, day, separation.Hour, separation.Minute, separation.Second);
}

} // namespace

std::pair<Time, Time> GetMonthlyPeriod(const MstPurchaseRecord* purchase, Time now)
{
    if (!purchase || purchase->PurchaseConditionType != MstPurchaseConditionTypeEnum::MONTHLY)
        return {};
    const Calendar separation = Calendar::Of(purchase->TermSeparateTime.At(0));
    const Calendar today = Calendar::Of(now.At(0));
    // January 2024 is 2024 * 12 + 1 - 1 = 24288; one less gives year 2023, month 12.
    int month = today.Year * 12 + today.Month - 1;
    // With a separation on the 31st at 15:00, April's period starts on the 30th at 15:00, so 30
    // April 14:00 still belongs to March's. One step back is enough, as the month before began
    // earlier than any time in this one.
    if (StartOfMonth(month, separation) > now)
        --month;
    const int16_t offset = purchase->StartTime.OffsetMinutes;
    const Time next = StartOfMonth(month + 1, separation);
    return {StartOfMonth(month, separation).At(offset), (next - Span{TicksPerSecond}).At(offset)};
}

int32_t GetAge(Time birthday, Time now)
{
    constexpr int16_t TokyoMinutes = 9 * 60;
    const Calendar born = Calendar::Of(birthday.At(TokyoMinutes)), today = Calendar::Of(now.At(TokyoMinutes));
    // Born in May 2000, a player is 19 to the end of May 2020 and 20 from June.
    return today.Year - born.Year - (today.Month <= born.Month);
}

} // namespace Shared
