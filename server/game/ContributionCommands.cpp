#include "server/game/GameServer.hpp"

namespace Server
{

void AddContributionCommands(GameServer&) {}

} // namespace Server
