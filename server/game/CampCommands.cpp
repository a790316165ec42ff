#include "server/game/GameServer.hpp"

namespace Server
{

void AddCampCommands(GameServer&) {}

} // namespace Server
