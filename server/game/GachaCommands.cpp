#include "server/game/GameServer.hpp"

namespace Server
{

void AddGachaCommands(GameServer&) {}

} // namespace Server
