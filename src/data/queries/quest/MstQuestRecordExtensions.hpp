// What screens show of a quest: its kind, rewards, guest, period, labels, and its place in a chain of quests.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/ability_panel_names.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/drama_names.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest_names.hpp"

#include <map>
#include <utility>

namespace App
{

using NextOpenQuests = std::map<int64_t, Ref<const MstQuestRecord>>; // by the id of the quest before

List<Ref<const MstQuestRecord>> GetQuest(const MasterdataAccessor& master, int64_t questSetId); // those of a set
bool IsSameQuestList(const MstQuestRecord* quest, int64_t questId, const MasterdataAccessor& master);

MstQuestElementTypeEnum GetQuestType(const MstQuestRecord* quest, const MasterdataAccessor& master);
MstDramaSceneTypeEnum GetQuestDramaSceneType(const MstQuestRecord* quest, const MasterdataAccessor& master);
Ref<const MstDungeonRecord> GetQuestDungeon(const MstQuestRecord* quest, const MasterdataAccessor& master);
Ref<const MstWorldLayerRecord> GetWorldLayerRecord(const MstQuestRecord* quest, const MasterdataAccessor& master);
List<Ref<const MstQuestBattleSetRecord>> GetQuestBattleSetRecords(
    const MstQuestElementRecord* element, const MasterdataAccessor& master);
// Who fights along until the quest's map is cleared.
Ref<const MstPartyEditRecord> GetQuestGuest(const MstQuestRecord* quest, const QueryContext& context = {});
// An element, and a kind of blow.
std::pair<MstAttributionEnum, MstAttributionEnum> GetRecommendAttributions(
    const MstQuestRecord* quest, const MasterdataAccessor& master);

List<Ref<const MstRewardRecord>> GetQuestRewardAll(const MstQuestRecord* quest, const MasterdataAccessor& master);
List<Ref<const MstRewardRecord>> GetQuestRewardWeapon(const MstQuestRecord* quest, const MasterdataAccessor& master);
List<Ref<const MstRewardRecord>> GetFirstClearRewards(const MstQuestRecord* quest, const MasterdataAccessor& master);
List<Ref<const MstAbilityPanelSetRecord>> GetOpenAbilityPanel(
    const MstQuestRecord* quest, const MasterdataAccessor& master);

Ref<const MstPeriodRecord> GetPlayablePeriodCondition(const MstQuestRecord* quest, const MasterdataAccessor& master);
Time GetQuestConditionTimeLimit(const MstQuestRecord* quest, const MasterdataAccessor& master); // zero for none

// ---- chains of quests, each opened by the one before

Ref<const MstQuestRecord> GetPrevClearConditionQuest(const MstQuestRecord* quest, const MasterdataAccessor& master);
Ref<const MstQuestRecord> GetNextClearConditionQuest(const MstQuestRecord* quest, const NextOpenQuests& nextOpenQuests);
List<Ref<const MstQuestRecord>> GetQuestBySelfQuestOpenCondition(
    const MstQuestRecord* quest, const MasterdataAccessor& master);
// Step and length of its chain; zeros for a quest that stands alone.
std::pair<int32_t, int32_t> GetWorldQuestStep(
    const MstQuestRecord* quest, const MasterdataAccessor& master, const NextOpenQuests& nextOpenQuests);

// ---- labels

std::string GetDifficultyDisplayName(MstQuestDifficultyEnum difficulty, const QueryContext& context = {});
std::string GetDramaSceneTypeName(MstDramaSceneTypeEnum sceneType, const QueryContext& context = {});
std::string GetQuestDramaCategoryName(const MstQuestRecord* quest, const QueryContext& context = {});
std::string GetDisplayName(MstProcTypeEnum procType, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
