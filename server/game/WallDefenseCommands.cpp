#include "server/game/GameServer.hpp"

namespace Server
{

void AddWallDefenseCommands(GameServer&) {}

} // namespace Server
