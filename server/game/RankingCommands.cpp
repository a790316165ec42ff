#include "server/game/GameServer.hpp"

namespace Server
{

void AddRankingCommands(GameServer&) {}

} // namespace Server
