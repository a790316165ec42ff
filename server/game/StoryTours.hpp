#pragma once
#include "server/game/Runs.hpp"

namespace Server
{

// Gives the player a record of the tour that runs, and its lucky box. Logins do so.
void BeginStoryTours(Command& command);

// What a won result brings for the tour that runs: by the Breath that a quest took, or by the points of an event, and
// more for each coat of the crew that the ferry favours there.
void GiveTourPoints(Command& command, int64_t breath, Gifts& gifts);
void GiveTourPoints(Command& command, const Battleground& where, int64_t eventPoint, Gifts& gifts);
void CountTourPoints(Command& command, const ItemModel& points); // towards the tour's rewards

} // namespace Server
