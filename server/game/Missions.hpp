#pragma once
#include "records/master/common.hpp"
#include "records/user/mission.hpp"
#include "records/user/profile_names.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

// Every deed that missions ask for is told here, by whoever carries it out: CountMissions(command,
// MstMissionActionTypeEnum::WeaponDis, 2). A target, such as a weapon's category, counts for the missions that name it
// and for those that name none. What the player has nobody tells: CountReached looks at it after each command.
void CountMissions(Command& command, MstMissionActionTypeEnum action, int64_t count, int64_t target = 0);
// What a quest or an event has counted on the way. Each report tells all of it, so that only what is new counts.
void CountMissions(Command& command, const Ref<QuestMissionCounter>& counter);
// What one of the player's friends has done in this event; none without such a friend.
Ref<ActivityData> HearOfFriend(Command& command, MstEventTypeEnum eventType, int64_t eventId);
// Gives the player a record of every mission that has begun since. Logins do so.
void BeginMissions(Command& command);

} // namespace Server
