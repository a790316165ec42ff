#pragma once
#include "records/user/ranking.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

// Enters a player's first event, before which there is no result to show. Logins do so; the client asks for any other.
void BeginContribution(Command& command);

// Points of missions, for the contribution event that runs, or of the final ranking of another event, for the one that
// it belongs to. Without one they are lost.
void AddContributionPoints(Command& command, const ContributionPointData& points);

} // namespace Server
