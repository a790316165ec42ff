#pragma once
#include "base/Time.hpp"
#include "core/App.hpp"
#include "engine/Callback.hpp"

#include <array>
#include <string>

// What the server's time means for the player: a new game day, open periods, and how times read.
namespace App::AppTimeUtil
{

// Off while nothing may interrupt the player: tutorials, the prologue, entry presentations, after the service's end.
inline bool EnableCheckRelogin = true;
inline bool EnableCheckContributionEventInit = true;

Time GetNextReloginTime(Time time);
bool CheckRelogin(); // whether the player has to log in again, since the game day has changed
bool CheckContributionEventInit();

// Sends the player back to the title when that is due: shows why and returns true. Screens ask when they start, while
// idle and before a quest or a draw, and then stop what they were doing.
bool CheckReloginDialog(const Callback<void()>& onStart = {});

// The end no longer belongs to the period. Two bounds that stand for "no limit" make it open for ever.
bool IsWithinPeriod(Time start, Time end);
bool IsWithinPeriod(Time end);

// On the device's clock.
std::string GetYmdHmsString(Time time);
std::string GetYmdHmString(Time time);
std::string GetYmdHmStringJP(Time time); // within a sentence
std::string GetYmdString(Time time);
std::string GetMdString(Time time);
std::string GetMdHmString(Time time);

std::array<std::string, 4> GetRemainingStrings(Time end); // "1", "d", "3", "h"; the first two empty in the last minute
std::string GetRemainingString(Time end); // "1 day left"

} // namespace App::AppTimeUtil
