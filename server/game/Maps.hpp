#pragma once
#include "records/master/common_names.hpp"
#include "records/master/map_names.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

// Opens a place of a story map.
void OpenPlace(Command& command, int64_t mapId, MstQuestDifficultyEnum difficulty, int64_t placeId);
// What the player sets and spends for a town is kept from its first map on.
void EnterTown(Command& command, int64_t worldLayerId);
// Opens a story map with the places where it begins; what is open stays as it is.
void OpenMap(Command& command, const MstMapRecord& map);
// Every story map whose turn has come.
void OpenMaps(Command& command);
// Stops that were put on roads which the player has walked before.
void OpenNewStops(Command& command);
// The highest level of people: it rises with each town that has its answer, and with lost words.
void LetPeopleGrow(Command& command);
// Whoever stands behind the other door of a town is away for as long as that answer doesn't count.
void SettleCrew(Command& command);
// All that follows from the towns' answers as they count now: that, and who leads everybody out.
void FollowAnswers(Command& command);

} // namespace Server
