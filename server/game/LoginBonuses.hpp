#pragma once
#include "records/protocol/player.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

// The day's gifts for having come, into the present box; the next login of the day brings none. What the player is
// shown.
List<Ref<LoginBonusData>> GiveLoginBonuses(Command& command);

} // namespace Server
