// Whether the player may start a quest now, and which world quests are there to start.
#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest_names.hpp"
#include "records/user/user_data_names.hpp"

#include <utility>

namespace Shared::CalcQuest
{

constexpr int64_t SinQuestOpenBookmarkCnt =
    2; // so many bookmarks open a layer's last dungeon again, and its Sin quests

enum class QuestPlayableCheckResultEnum : int32_t
{
    Playable,
    MasterError, // design data or a record of the player is missing
    OverTime,
    PlayCntLimit,
    PlayCntLimitParDay,
    MapOpenError,
    PlaceDataError,
    OpenConditionError,
    PlayableConditionError,
    WorldLayerLastDungeonError, // needs more bookmarks
    NotWorldMapAreaRelease,
    TargetStyleNotPartyEditable
};

// The conditions that failed stand with OpenConditionError and PlayableConditionError; with all others the list is
// absent.
std::pair<QuestPlayableCheckResultEnum, List<Ref<const MstQuestConditionRecord>>> QuestPlayableCheck(
    const MasterdataAccessor& master, int64_t questId, const UserData& user, Time now);

// The failed conditions of one set.
List<Ref<const MstQuestConditionRecord>> CheckCondition(
    const MasterdataAccessor& master, int64_t questId, int64_t questConditionSetId, const UserData& user, Time now);

// The layer of every cleared Origin map; one with two maps stands there twice.
List<Ref<const MstWorldLayerRecord>> GetClearWorldLayerRecords(const MasterdataAccessor& master, const UserData& user);

// World quests whose conditions hold and whose area is open, all or those of one set; and those that can be started.
List<int64_t> CheckOpenConditionForWorldQuest(const MasterdataAccessor& master, const UserData& user, Time now);
List<int64_t> CheckOpenConditionForWorldQuestByQuestSet(
    const MasterdataAccessor& master, const UserData& user, Time now, int64_t questSetId);
List<int64_t> CheckPlayableConditionForWorldQuest(const MasterdataAccessor& master, const UserData& user, Time now);

} // namespace Shared::CalcQuest
