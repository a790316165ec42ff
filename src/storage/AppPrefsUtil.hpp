#pragma once
#include "storage/QelPrefs.hpp"

// How lists of ids and times stand in a preference store: as texts.
namespace App::AppPrefsUtil
{

// "5,3,7": each id once, where it came first. An empty list deletes the key; what is no number is skipped.
List<int64_t> GetLongList(const QelPrefs& prefs, const Text& key);
void SetLongList(QelPrefs& prefs, const Text& key, const List<int64_t>& ids, bool isSaving);

// "2024-01-31T23:59:00.0000000+09:00"; anything else reads as the zero time.
Time GetLogTime(const QelPrefs& prefs, const Text& key);
void SetLogTime(QelPrefs& prefs, const Text& key, const Time& time, bool isSaving);
Time GetTime(const Text& text);

List<int64_t> ToLongs(std::string_view text, char between = ',');
Text Join(const List<int64_t>& numbers, char between = ',');

} // namespace App::AppPrefsUtil
