#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"
#include "records/master/map_names.hpp"
#include "records/user/user_data_names.hpp"

namespace Server
{

using namespace Shared;

// These put what opens into the player's data and, where there is one, into the answer.

// Opens a place of a story map.
void OpenPlace(
    UserData& user, int64_t mapId, MstQuestDifficultyEnum difficulty, int64_t placeId, UserData* update = nullptr);
// What the player sets and spends for a town is kept from its first map on.
void EnterTown(UserData& user, int64_t worldLayerId, UserData* update = nullptr);
// Opens a story map with the places where it begins; what is open stays as it is.
void OpenMap(const MasterdataAccessor& master, UserData& user, const MstMapRecord& map, UserData* update = nullptr);
// Every story map whose turn has come. False when there was none.
bool OpenMaps(const MasterdataAccessor& master, UserData& user, Time now, UserData* update = nullptr);

} // namespace Server
