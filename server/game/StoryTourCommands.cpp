#include "server/game/GameServer.hpp"

namespace Server
{

void AddStoryTourCommands(GameServer&) {}

} // namespace Server
