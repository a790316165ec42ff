#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// Gives the player a record of the tour that runs, and its lucky box. Logins do so.
void BeginStoryTours(Command& command, Ref<UserData>& update);

} // namespace Server
