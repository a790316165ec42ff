// The state of a dungeon run, what was drawn for it, and its cache of the player's data.
#pragma once
#include "records/user/dungeon_run.hpp"

namespace Shared
{

// Gives a run that was read every list, map and record that is absent. A new run has them from the start.
void Setup(DungeonExploringData& run);
// For a run that the client begins by itself.
Ref<DungeonExploringData> CreateExploringData(int64_t worldLayerId, int64_t questId, int64_t dungeonId, int32_t partyNo,
    Ref<DungeonLotteryData> lottery, Text verifyKey);

// A known edit only takes over the new type; the list stays sorted by id.
void AddOverridePartyEdit(DungeonExploringData& run, const Ref<DungeonOverridePartyEdit>& partyEdit);
Ref<DungeonOverridePartyEdit> GetOverridePartyEdit(const DungeonExploringData* run, int64_t mstPartyEditRecordId);
void SetCharaStatusData(DungeonExploringData& run, const Ref<CharaStatusData>& status); // stores a copy
Ref<CharaStatusData> GetCharaStatusData(
    const DungeonExploringData* run, int64_t userId, int64_t charaId, int64_t styleId);

// Each of these adds what is not there yet.
void AddHoldTreasureSymbol(DungeonExploringData& run, int32_t symbolNo);
void AddBattleBondUpCharaId(DungeonExploringData& run, int64_t charaId);
void AddReadDramaSceneData(DungeonExploringData& run, const Ref<ReadDramaData>& scene);
void AddUnlockDramaSceneId(DungeonExploringData& run, int64_t dramaSceneId);

bool IsExistSymbolNo(const DungeonExploringBattleData* battle, int32_t symbolNo);
bool IsExistSymbolNo(const DungeonExploringBattleInfo* info, int32_t symbolNo);
List<int32_t> GetSymbolNoList(const DungeonExploringBattleInfo* info);
List<int64_t> GetEventBattleIds(const DungeonExploringBattleInfo* info);
int32_t GetTotalContinueNum(const DungeonExploringBattleInfo* info); // the totals throw when they overflow
int64_t GetTotalUsePayGemNum(const DungeonExploringBattleInfo* info);
int64_t GetTotalUseFreeGemNum(const DungeonExploringBattleInfo* info);

// The cache: its eight lists made present, the player's six filled in, and put back after a restart.
void CreateCacheLists(UserData& user);
void SaveCache(DungeonExploringUserDataCache& cache, const UserData* original);
void ApplyCache(const DungeonExploringUserDataCache& cache, UserData* original);
void RemoveDramaFlag(DungeonExploringUserDataCache& cache, int64_t dramaFlagId);

Ref<TreasureData> GetTreasureData(const DungeonLotteryData* lottery, int32_t symbolNo);
Ref<EnemyData> GetEnemyData(const DungeonLotteryData* lottery, int32_t symbolNo); // 0 is none
Ref<EnemyData> GetEventEnemyData(const DungeonLotteryData* lottery, int64_t eventBattleId);
List<Ref<ItemModel>> GetItemModels(const DungeonResultData* result); // from treasures, then from enemies
bool IsValidCamp(const DungeonResultData* result);

} // namespace Shared
