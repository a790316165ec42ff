/*
 * Sums up a map's quests for the layer list in two steps. GetLayerSelectDungeonData makes one
 * entry for each place of the map at its difficulty, joining master data with the player's
 * results, and GetDungeonNum then counts the entries that matter for progress.
 */
#include "map/layers/LayerSelectDungeonData.hpp"

#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App
{

namespace
{

LayerSelectDungeonData GetData(
    const MstMapPlaceRecord& place, MstQuestDifficultyEnum difficulty, const QueryContext& context)
{
    LayerSelectDungeonData data{.PlaceType = place.PlaceType};
    Ref<const MstQuestRecord> quest;
    for (const auto& candidate : GetPlaceAllQuests(&place, context))
        if (candidate->QuestDifficultyType == difficulty)
            quest = candidate;
    // A place without a quest at this difficulty still gets an entry, which carries little more
    // than its place type.
    if (!quest)
        return data;
    data.QuestId = quest->Id;
    data.QuestType = quest->QuestType;
    data.QuestConditionSetId = quest->QuestOpenConditionSetId;
    data.ClearCount = FieldOf(GetQuestData(context.User(), quest->Id), &QuestData::ClearCnt);

    const auto elements = context.Master.Get<MstQuestElementRecord>().GetSet(quest->Id);
    // Only the first element's dungeon stands for the quest; 0 means that it has none.
    const int64_t dungeonId = elements.empty() ? 0 : elements[0]->DungeonId;
    const auto dungeon = context.Master.Get<MstDungeonRecord>().Get(dungeonId);
    data.IsInvalidStarMission = dungeonId == 0 || (dungeon && dungeon->StarMissionRewardSetId == 0);
    data.StarMissionResult = FieldOf(GetDungeonData(context.User(), dungeonId), &DungeonData::StarMissionResult);
    return data;
}

bool IsCanViewQuest(const LayerSelectDungeonData& data, const QueryContext& context)
{
    using enum CalcQuest::QuestPlayableCheckResultEnum;
    if (data.QuestConditionSetId < 1)
        return true;
    const auto result = CalcQuest::QuestPlayableCheck(context, data.QuestId, *context.User(), context.Now()).first;
    // PlaceDataError counts as viewable too, so a quest held back only by that is still part of
    // the total.
    return result == Playable || result == PlaceDataError;
}

} // namespace

std::vector<LayerSelectDungeonData> GetLayerSelectDungeonData(const MapData& map, const QueryContext& context)
{
    std::vector<LayerSelectDungeonData> list;
    for (const auto& place : GetMapPlace(context.Master.Get<MstMapPlaceRecord>(), map.MapId))
        list.push_back(GetData(*place, map.Difficulty, context));
    return list;
}

// Counts only main quests on start, goal and base places. The numbers overlap and don't add up to
// All: a cleared quest without star missions raises All, Invalid and Clear.
LayerSelectDungeonNum GetDungeonNum(const std::vector<LayerSelectDungeonData>& list, const QueryContext& context)
{
    using enum MstMapPlaceTypeEnum;
    LayerSelectDungeonNum num;
    for (const auto& data : list)
    {
        const bool isFloor = data.PlaceType == Start || data.PlaceType == Goal || data.PlaceType == Base;
        if (!isFloor || data.QuestType != MstQuestTypeEnum::Main || !IsCanViewQuest(data, context))
            continue;
        ++num.All;
        num.Invalid += data.IsInvalidStarMission;
        num.Clear += data.ClearCount > 0;
        // The result must be exactly 3 and the quest cleared; a cleared quest with a result of 1
        // raises Clear but not this.
        num.MissionClear += data.ClearCount > 0 && data.StarMissionResult == 3;
    }
    return num;
}

} // namespace App
