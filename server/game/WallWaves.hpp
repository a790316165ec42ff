#pragma once
#include "records/protocol/wall_defense.hpp"
#include "server/game/Items.hpp"

namespace Server
{

int64_t GetWave(const Command& command, int64_t eventId); // that runs; 0 between two of them

// How the harbour fares in this wave; and whoever has fought hears of each one that is over, once, and is paid for it.
void TellOfWaves(Command& command, int64_t eventId, ProtocolWalldefenseGetInfoResponse& response);
// Only the pay, also after the storm.
void PayWaves(Command& command, int64_t eventId, Gifts& gifts);

} // namespace Server
