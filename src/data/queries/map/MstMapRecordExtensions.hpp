// Story maps, their places and the ways between them.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "engine/Maths.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest_names.hpp"

#include <utility>
#include <vector>

namespace App
{

// ---- maps

Ref<const MstMapRecord> GetMapRecordByMapId(
    const MasterTable<MstMapRecord>& table, int64_t mapId, MstQuestDifficultyEnum difficulty);
int64_t GetMapId(const MasterTable<MstMapRecord>& table, int64_t worldLayerId, MstQuestDifficultyEnum difficulty);
Ref<const MstWorldLayerRecord> GetWorldLayerRecord(const MasterdataAccessor& master, int64_t mapId);
std::string GetLayerPlaceName(const MstMapRecord* map, const QueryContext& context = {});
Ref<const MstMapRecord> GetTutorialMap(const MasterdataAccessor& master);
Ref<const MstMapRecord> GetPlayableFirstMap(const QueryContext& context = {});
bool IsHarder(MstQuestDifficultyEnum difficulty); // than the one beside it
Ref<const MstMapRecord> GetSameLayerNextDifficultyMap(const MstMapRecord* map, const MasterdataAccessor& master);

// The nearest map before or after this one in the story that the player has. Another is looked for as Origin.
Ref<const MstMapRecord> GetPrevMapRecord(
    const MstMapRecord* map, MstQuestDifficultyEnum difficulty, const QueryContext& context = {});
Ref<const MstMapRecord> GetNextMapRecord(
    const MstMapRecord* map, MstQuestDifficultyEnum difficulty, const QueryContext& context = {});

// The maps that clearing this one opens by itself.
List<Ref<const MstMapRecord>> AutoOpenMapList(
    const MasterdataAccessor& master, int64_t clearedMapId, MstQuestDifficultyEnum clearedDiffType, Time localTime);

// ---- places

List<Ref<const MstMapPlaceRecord>> GetMapPlace(const MasterTable<MstMapPlaceRecord>& table, int64_t mapId);
Ref<const MstMapPlaceRecord> GetMapStartPlace(const MasterTable<MstMapPlaceRecord>& table, int64_t mapId);
Ref<const MstMapPlaceRecord> GetMapGoalPlace(const MasterTable<MstMapPlaceRecord>& table, int64_t mapId);
Ref<const MstMapPlaceRecord> GetMapPlaceByRouteId(const MasterTable<MstMapPlaceRecord>& table, int64_t routeId);
bool IsFloorPlace(const MstMapPlaceRecord* place); // not just a stop on the way
Vector2 GetPlacePosition(const MstMapPlaceRecord& place);

Ref<const MstWorldLayerRecord> GetWorldLayerRecord(const MstMapPlaceRecord* place, const MasterdataAccessor& master);
List<Ref<const MstQuestRecord>> GetPlaceAllQuests(const MstMapPlaceRecord* place, const MasterdataAccessor& master);
Ref<const MstQuestRecord> GetPlaceQuest(
    const MstMapPlaceRecord* place, const MasterdataAccessor& master, MstQuestDifficultyEnum difficulty);
// Whether a key character's dungeon is there, and whose.
std::pair<bool, int64_t> IsKeyCharaDungeonPlace(const MstMapPlaceRecord* place, const MasterdataAccessor& master);
bool IsSinDungeonPlace(const MstMapPlaceRecord* place, const MasterdataAccessor& master);
List<Ref<const MstMapPlaceRecord>> GetMainConditionPlace(const MstMapRecord* map, const MasterdataAccessor& master);

List<Ref<const MstMapPlaceRecord>> GetNextPlace(const MstMapPlaceRecord* place, const MasterdataAccessor& master);
Ref<const MstMapRouteRecord> GetMapRoute(const MstMapPlaceRecord* place, const MasterdataAccessor& master);
// Each floor place ahead, with the stops on the way to it.
struct FloorPlaceAhead
{
    Ref<const MstMapPlaceRecord> Place;
    List<Ref<const MstMapPlaceRecord>> Stops;
};
std::vector<FloorPlaceAhead> GetNextFloorPlaceRecord(const MstMapPlaceRecord* place, const MasterdataAccessor& master);

// Why the player can't go there yet.
std::string GetMapPlaceCondition(
    const MstMapPlaceRecord* place, MstQuestDifficultyEnum difficulty, const QueryContext& context = {});

} // namespace App
