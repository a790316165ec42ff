#include "server/game/GameServer.hpp"

namespace Server
{

void AddEscapeCommands(GameServer&) {}

} // namespace Server
