#include "server/game/GameServer.hpp"

namespace Server
{

void AddStoryCommands(GameServer&) {}

} // namespace Server
