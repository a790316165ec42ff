#include "server/game/GameServer.hpp"

namespace Server
{

void AddHomeCommands(GameServer&) {}

} // namespace Server
