#pragma once
#include "data/rules/quest/CalcQuest.hpp"
#include "hub/HubBase.hpp"
#include "records/user/progress.hpp"

#include <utility>

namespace App
{

// World layers, their maps and places: how far the player has come, and what can be played there. A map is open when
// the player holds its record, and so is a place.
class StoryMaps : public virtual HubBase
{
public:
    Ref<MapData> GetMapData(int64_t mapId, MstQuestDifficultyEnum difficulty) const;
    bool IsOpenMap(int64_t mapId, MstQuestDifficultyEnum difficulty) const { return GetMapData(mapId, difficulty); }
    bool IsClearMap(int64_t mapId, MstQuestDifficultyEnum difficulty) const;
    bool IsClearMapByQuestId(int64_t questId) const;
    bool IsOpenPlace(MstQuestDifficultyEnum difficulty, int64_t mapPlaceId) const;
    List<Ref<MapData>> GetLayerMaps(int64_t layerId) const;
    List<Ref<MapData>> GetClearMaps(int64_t layerId) const; // 0 for all layers

    // ---- layers

    bool IsAchievedWorldLayer(int64_t worldLayerId) const; // its Question has an answer
    List<int64_t> GetReachedWorldLayer(bool ignoreTutorial) const; // by rising ids
    List<Ref<const MstWorldLayerRecord>> GetReachedWorldLayerRecord() const; // in the order of the story
    Ref<const MstWorldLayerRecord> GetReachedLatestMainWorldLayerRecord(bool ignoreTutorial) const;

    // ---- on the way

    // The map of the newest layer of the main story that isn't its last.
    Ref<const MstMapRecord> GetLatestMainMap(MstQuestDifficultyEnum difficulty) const;
    int32_t GetGoalStep(int64_t worldLayerId) const; // floors up to its goal; 0 when the player isn't on that way
    static int64_t GetNextPlaceId(int64_t clearDungeonId, int64_t exitDestNo); // behind an exit; 0 for none
    void SaveOpenPlaceId(int64_t openPlaceId); // which the story map shows next
    // What a quest has opened by clearing the map of its place; absent when it hasn't cleared it.
    static List<Ref<const MstMapRecord>> GetNewOpenMap(const List<Ref<MapData>>& beforeMapData,
        const List<Ref<MapData>>& afterMapData, int64_t playPlaceId, MstQuestDifficultyEnum playDiffType);

    // ---- quests

    std::pair<CalcQuest::QuestPlayableCheckResultEnum, List<Ref<const MstQuestConditionRecord>>> CheckQuestPlayable(
        int64_t questId) const;
    bool IsPlayable(int64_t questId) const
    {
        return CheckQuestPlayable(questId).first == CalcQuest::QuestPlayableCheckResultEnum::Playable;
    }
    List<Ref<const MstMapRecord>> GetLimitedTimeDungeonMap() const; // with a quest that is there only for now
};

} // namespace App
