#include "server/game/GameServer.hpp"

namespace Server
{

void AddRescueCommands(GameServer&) {}

} // namespace Server
