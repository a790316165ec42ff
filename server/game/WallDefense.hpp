#pragma once
#include "records/master/wall_defense_names.hpp"
#include "server/game/Items.hpp"

namespace Server
{

// What a storm that is over still owes the player: for foes that others have sent home since, and for its waves.
void PayLeftovers(Command& command, const MstWdRecord& storm, Gifts& gifts);

} // namespace Server
