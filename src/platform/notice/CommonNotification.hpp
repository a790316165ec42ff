#pragma once
#include "core/App.hpp"
#include "records/master/home_names.hpp"

#include <string>

// Which reminders are worth one, whenever the player leaves: to come back, and that somebody's breath is back.
namespace App::CommonNotification
{

void Schedule();

constexpr bool IsInviteGame(MstNotificationLocalEnum localType)
{
    return int32_t(localType) >= 1000 && int32_t(localType) <= 1104;
}
constexpr bool IsInviteGameA(MstNotificationLocalEnum localType)
{
    return int32_t(localType) >= 1000 && int32_t(localType) <= 1004;
}

std::string FormatMessage(std::string message); // with the hero's name; empty when nobody knows it

} // namespace App::CommonNotification
