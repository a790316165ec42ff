#include "server/game/GameServer.hpp"

namespace Server
{

void AddShopCommands(GameServer&) {}

} // namespace Server
