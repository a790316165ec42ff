#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// Neighbours who have just heard of the player ask for friendship, those who were asked a while ago answer, and friends
// among them show what they have seen.
void MeetNeighbours(Command& command);

} // namespace Server
