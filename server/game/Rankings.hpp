#pragma once
#include "records/master/season_challenge_names.hpp"
#include "records/user/ranking_names.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

// Where the player stands now among players and neighbours, from 1, in a rescue, an escape, a wall defense or a season
// challenge; 0 without a result. A day is that of a season challenge.
int64_t GetPlace(const Command& command, MstEventTypeEnum eventType, int64_t eventId, int32_t dayOfWeek = -1);
int64_t GetPlaceOf(const Command& command, int64_t userId, MstEventTypeEnum eventType, int64_t eventId,
    int32_t dayOfWeek = -1); // somebody else

// In a season only the first hundred go by their place. All others have a class, by their share of everybody.
MstSeasonChallengeRankTypeEnum GetClassOf(
    const Command& command, int64_t userId, const MstSeasonChallengeRecord& season, int32_t dayOfWeek = -1);

// What the player's places on the days of a season are worth together.
int64_t GetSeasonPoints(const Command& command, const MstSeasonChallengeRecord& season);

// What the rewarded places and the classes of a season's day take at the moment.
List<Ref<SeasonChallengeTemporaryRankBorder>> GetRankBorders(
    const Command& command, const MstSeasonChallengeRecord& season, MstDayOfWeekTypeEnum dayOfWeek);

// Events that have ended since: the player's final place, and the reward waits. When its time is over, too, it is sent.
void CloseRankings(Command& command);

} // namespace Server
