#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// Neighbours who have just heard of the player ask for friendship, and those who were asked a while ago answer.
void MeetNeighbours(Command& command);

} // namespace Server
