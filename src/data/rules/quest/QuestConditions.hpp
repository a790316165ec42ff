// Where a quest stands, what it asks for and what it is about.
#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest_names.hpp"
#include "records/user/user_data_names.hpp"

#include <utility>

namespace Shared
{

// The map and the place of a quest on the story map. Without a map for the quest's difficulty the place stands alone.
// Throws when the design data put the quest in two places.
std::pair<Ref<const MstMapRecord>, Ref<const MstMapPlaceRecord>> GetMapMasterRecord(
    const MstQuestRecord* quest, const MasterdataAccessor& master);

bool IsWorldMapQuest(const MstQuestRecord* quest, const MasterdataAccessor& master);
Ref<const MstWorldMapPlaceRecord> GetWorldMapPlace(const MstQuestRecord* quest, const MasterdataAccessor& master);
Ref<const MstWorldMapEventPlaceRecord> GetWorldMapEventPlace(
    const MstQuestRecord* quest, const MasterdataAccessor& master);
bool IsWorldMapAreaOpen(const MstQuestRecord* quest, const MasterdataAccessor& master, Time now);

bool IsQuestCleared(const UserData* user, int64_t questId); // true without a quest: it asks for none

// The conditions of a set, or of a quest; absent without a set.
List<Ref<const MstQuestConditionRecord>> GetQuestConditionRecords(const MasterdataAccessor& master, int64_t setId);
List<Ref<const MstQuestConditionRecord>> GetOpenConditionRecords(
    const MstQuestRecord* quest, const MasterdataAccessor& master);
List<Ref<const MstQuestConditionRecord>> GetPlayableConditionRecords(
    const MstQuestRecord* quest, const MasterdataAccessor& master);
Ref<const MstQuestConditionRecord> FirstOfType(
    const List<Ref<const MstQuestConditionRecord>>& conditions, MstQuestConditionTypeEnum type);

// The style that a quest is about, and the rarity that it needs; zeros for other quests.
std::pair<int64_t, int64_t> GetQuestTargetStyle(const MstQuestRecord* quest, const MasterdataAccessor& master);

List<Ref<const MstQuestElementRecord>> GetQuestElements(const MstQuestRecord* quest, const MasterdataAccessor& master);
// The one that is played after that; sub ids may leave gaps.
Ref<const MstQuestElementRecord> GetNextElement(
    const MstQuestRecord* quest, int64_t elementSubId, const MasterdataAccessor& master);
bool LeadsToEnding(const MstQuestRecord* quest, int64_t elementSubId, const MasterdataAccessor& master); // of a town
Ref<const MstDungeonRecord> GetDungeonRecord(const MstQuestRecord* quest, const MasterdataAccessor& master);
int32_t GetRecommendLevel(const MstQuestRecord* quest, const MasterdataAccessor& master);

// The highest level among the battles of a dungeon that have a boss.
int32_t GetBossLevel(int64_t dungeonId, const MasterdataAccessor& master);

// The quests that using bookmarks in a layer opens.
List<Ref<const MstQuestRecord>> GetSinQuestRecords(const MasterdataAccessor& master, int64_t worldLayerId);

bool IsBattleBondUp(const MasterdataAccessor& master, int64_t questId);
bool IsBattleBondUp(const MstQuestTypeParamRecord* type);

} // namespace Shared
