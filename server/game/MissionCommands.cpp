/*
 * Defines AddMissionCommands with an empty body, which registers nothing.
 */
#include "server/game/GameServer.hpp"

namespace Server
{

void AddMissionCommands(GameServer&) {}

} // namespace Server
