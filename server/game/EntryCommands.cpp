#include "server/game/GameServer.hpp"

namespace Server
{

void AddEntryCommands(GameServer&) {}

} // namespace Server
