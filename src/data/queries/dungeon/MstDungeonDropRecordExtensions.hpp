// What a dungeon holds: drops, chests, battles of its story and their models.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/dungeon_drop_names.hpp"
#include "records/master/dungeon_names.hpp"

#include <string>

namespace App
{

// ---- drops

int64_t GetGold(const MasterdataAccessor& master, int64_t dropGoldId, int64_t categoryId);
int64_t GetLotItemId(
    const MasterTable<MstDungeonDropItemLotterySetRecord>& table, int64_t setId, int64_t categoryId); // 0 for none
// Of all categories of a set, one after the other; a list that two of them share stands there twice.
List<Ref<const MstDungeonDropLotteryItemRecord>> GetDropLotItemRecords(const MasterdataAccessor& master, int64_t setId);
List<Ref<const MstDungeonTreasureLotteryItemRecord>> GetTreasureLotItemRecords(
    const MasterdataAccessor& master, int64_t setId);

// ---- chests

Ref<const MstDungeonTreasureLotterySetRecord> GetRecord(
    const MasterTable<MstDungeonTreasureLotterySetRecord>& table, int64_t setId, int64_t categoryId);
List<Ref<const MstDungeonTreasureRecord>> GetRecord(
    const MasterTable<MstDungeonTreasureRecord>& table, int64_t treasureId); // absent for none
int64_t GetModelId(const MasterTable<MstTreasureModelRecord>& table, MstTreasureModelTypeEnum modelType);
std::string GetPrefabPath(const MasterTable<MstTreasureModelRecord>& table, int64_t modelId);
std::string GetIconPath(const MasterTable<MstTreasureModelRecord>& table, int64_t modelId);

// ---- battles of the story

Ref<const MstDungeonEventBattleRecord> GetRecord(
    const MasterTable<MstDungeonEventBattleRecord>& table, int64_t eventBattleId, int64_t dungeonId);
MstDungeonEventBattleTypeEnum GetBattleType(
    const MasterTable<MstDungeonEventBattleRecord>& table, int64_t eventBattleId, int64_t dungeonId);
bool IsBattleTypeDestiny(const MstDungeonEventBattleRecord* eventBattle);
bool IsBattleRetryEnable(const MstDungeonEventBattleRecord* eventBattle);
std::string GetModelPath(const MasterTable<MstDungeonEventModelRecord>& table, int64_t modelId);
List<Ref<const MstDungeonEventModelRecord>> GetRecordsByIconType(
    const MasterTable<MstDungeonEventModelRecord>& table, MstDungeonMiniMapIconTypeEnum iconType);

} // namespace App
