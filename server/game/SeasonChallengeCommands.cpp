#include "server/game/GameServer.hpp"

namespace Server
{

void AddSeasonChallengeCommands(GameServer&) {}

} // namespace Server
