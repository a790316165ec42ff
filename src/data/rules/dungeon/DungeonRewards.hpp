// Queries over dungeons that the server answers alike.
#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/dungeon_drop_names.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/settings_names.hpp"
#include "records/user/item_model_names.hpp"

namespace Shared
{

// Whether a run that was entered then has to be given up now.
bool IsAbort(const MasterTable<MstDungeonAbortRecord>& table, MstEnvironmentFlags envFlag, Time nowTime,
    int64_t dungeonId, Time dungeonEntryTime);

Ref<const MstDungeonDropCampaignRecord> GetEnableCampaign(const MasterdataAccessor& master, Time now);

// Absent when the dungeon has no star missions, empty when it has none for this star.
List<Ref<const MstRewardRecord>> GetStarMissionRewards(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master, MstDungeonStarEnum star);
bool IsEnableStarMission(const MstDungeonRecord* dungeon, const MasterdataAccessor& master);

Ref<const MstDungeonEnemyRecord> GetRecord(
    const MasterTable<MstDungeonEnemyRecord>& table, int64_t dungeonEnemyId, int32_t symbolNo);

// What winning the battle of a symbol, or a battle of the story, brings.
List<Ref<ItemModel>> GetBattleRewardItemModels(const MstDungeonEnemyRecord* symbol, const MasterdataAccessor& master);
List<Ref<ItemModel>> GetBattleRewardItemModels(
    const MstDungeonEventBattleRecord* eventBattle, const MasterdataAccessor& master);

// The chest in which an item is shown; 0 without an item.
int64_t GetTreasureModelIdFromItemModel(const MasterdataAccessor& master, const ItemModel* item);

// Scenes that only play because some food dropped.
bool IsFoodDropDramaSceneId(const MasterdataAccessor& master, int64_t dramaSceneId);
int32_t GetFoodDropDramaSceneNum(const MasterdataAccessor& master, const List<int64_t>& dramaSceneIds);

} // namespace Shared
