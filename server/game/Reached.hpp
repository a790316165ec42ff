#pragma once
#include "server/game/GameServer.hpp"

#include <optional>

namespace Server
{

// How far the player has come in what some chores ask for, read off the player's data: so it counts whatever was done
// before there was the chore. None for the others, which count deeds (CountMissions). Target 0 means any.
std::optional<int64_t> GetReached(
    const Command& command, MstMissionActionTypeEnum action, int64_t target, int64_t eventId);

} // namespace Server
