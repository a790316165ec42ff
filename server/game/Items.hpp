#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// Gives the player counted goods: gold, materials, tickets. The answer carries the new counts. False for a kind that is
// not counted; then nothing has changed.
bool Give(Command& command, const ItemModel& item, Ref<UserData>& update);

} // namespace Server
