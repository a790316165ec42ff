// How far the player has come on one map, for the list of all of them.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/common.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress_names.hpp"

#include <vector>

namespace App
{

// A place of an opened map.
struct LayerSelectDungeonData
{
    int64_t QuestId = 0; // at the map's difficulty; 0 for none
    int64_t QuestConditionSetId = 0; // that the quest needs to be seen
    MstMapPlaceTypeEnum PlaceType{};
    MstQuestTypeEnum QuestType{};
    int64_t ClearCount = 0;
    int64_t StarMissionResult = 0; // of its dungeon: 0 to 3
    bool IsInvalidStarMission = false; // there are no stars to win
};
std::vector<LayerSelectDungeonData> GetLayerSelectDungeonData(const MapData& map, const QueryContext& context = {});

struct LayerSelectDungeonNum
{
    int All = 0, Invalid = 0, Clear = 0, MissionClear = 0; // with all three stars

    bool IsAllClear() const { return All == Clear; }
    bool HasAllStars() const { return All - Invalid == MissionClear; }
};
LayerSelectDungeonNum GetDungeonNum(const std::vector<LayerSelectDungeonData>& list, const QueryContext& context = {});

} // namespace App
