#include "server/game/GameServer.hpp"

namespace Server
{

void AddFriendCommands(GameServer&) {}

} // namespace Server
