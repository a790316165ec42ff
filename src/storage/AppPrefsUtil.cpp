/*
 * Turns lists of ids and times into text for the preference store and back. The setters build the
 * text, store it and save on request; the getters parse it leniently, so damaged text gives fewer
 * ids or the zero time instead of an error. ToLongs and Join mirror each other, as do SetLogTime
 * and GetTime, so a change of format must be made on both sides.
 */
#include "storage/AppPrefsUtil.hpp"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>

namespace App
{

List<int64_t> AppPrefsUtil::ToLongs(std::string_view text, char between)
{
    List<int64_t> numbers = List<int64_t>::Empty();
    while (!text.empty())
    {
        const std::string_view piece = text.substr(0, text.find(between));
        // Drops the piece and its separator. The last piece has none: for "3" the size plus 1 is
        // 2, and the minimum keeps it at 1.
        text.remove_prefix(std::min(piece.size() + 1, text.size()));
        int64_t number = 0;
        const auto [end, error] = std::from_chars(piece.data(), piece.data() + piece.size(), number);
        // The whole piece must be a number that fits: "12x", " 7", an empty piece and an overflow
        // are skipped.
        if (error == std::errc() && end == piece.data() + piece.size())
            numbers.push_back(number);
    }
    return numbers;
}

Text AppPrefsUtil::Join(const List<int64_t>& numbers, char between)
{
    std::string text;
    for (const int64_t number : numbers)
        (text.empty() ? text : text += between) += std::to_string(number);
    return text;
}

List<int64_t> AppPrefsUtil::GetLongList(const QelPrefs& prefs, const Text& key)
{
    return ToLongs(prefs.GetString(key));
}

void AppPrefsUtil::SetLongList(QelPrefs& prefs, const Text& key, const List<int64_t>& ids, bool isSaving)
{
    // Duplicates go only here; reading keeps what the text holds.
    List<int64_t> distinct;
    for (const int64_t id : ids)
        if (std::find(distinct.begin(), distinct.end(), id) == distinct.end())
            distinct.push_back(id);
    if (!distinct.empty())
        prefs.SetString(key, Join(distinct));
    else if (prefs.Has<Text>(key)) // any deletion writes the file
        prefs.Delete<Text>(key);
    if (isSaving)
        prefs.Save();
}

Time AppPrefsUtil::GetLogTime(const QelPrefs& prefs, const Text& key) { return GetTime(prefs.GetString(key)); }

void AppPrefsUtil::SetLogTime(QelPrefs& prefs, const Text& key, const Time& time, bool isSaving)
{
    const Calendar c = Calendar::Of(time);
    // The sign is printed separately, so -90 minutes becomes "-01:30".
    const int offset = std::abs(time.OffsetMinutes);
    char text[96];
    std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02d.%07d%c%02d:%02d", c.Year, c.Month, c.Day, c.Hour,
        c.Minute, c.Second, int(time.Ticks % TicksPerSecond), time.OffsetMinutes < 0 ? '-' : '+', offset / 60,
        offset % 60);
    prefs.SetString(key, text);
    if (isSaving)
        prefs.Save();
}

Time AppPrefsUtil::GetTime(const Text& text)
{
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, ticks = 0, hours = 0, minutes = 0;
    char sign = 0;
    const int parts = std::sscanf(text.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d.%7d%c%2d:%2d", &year, &month, &day, &hour,
        &minute, &second, &ticks, &sign, &hours, &minutes);
    const auto isIn = [](int value, int least, int most) { return value >= least && value <= most; };
    // All ten parts are needed. The month is checked before DaysInMonth uses it.
    if (parts != 10 || !isIn(year, 1, 9999) || !isIn(month, 1, 12) || !isIn(day, 1, DaysInMonth(year, month))
        || !isIn(hour, 0, 23) || !isIn(minute, 0, 59) || !isIn(second, 0, 59) || ticks < 0 || !isIn(hours, 0, 14)
        || !isIn(minutes, 0, 59) || (sign != '+' && sign != '-'))
        return {};
    // The sign covers hours and minutes alike: "-01:30" gives -90.
    const auto offset = int16_t((sign == '-' ? -1 : 1) * (hours * 60 + minutes));
    return MakeTime(year, month, day, hour, minute, second, offset) + Span{ticks};
}

} // namespace App
