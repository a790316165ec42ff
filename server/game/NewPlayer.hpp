#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// An account with whatever a new player starts with, not saved yet.
Ref<ServerAccount> MakeNewPlayer(GameServer& game);

} // namespace Server
