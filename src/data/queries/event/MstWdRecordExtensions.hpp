// The wall defence: enemies of several kinds are searched out and fought together, in waves.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/enemy_names.hpp"
#include "records/master/wall_defense_names.hpp"

namespace App
{

// Both ends belong to runs and waves.
bool IsValid(const MstWdRecord* wd, Time time);
Ref<const MstWdRecord> GetValidRecord(const MasterTable<MstWdRecord>& table, const QueryContext& context = {});
List<Ref<const MstWdLastRankingRewardRecord>> GetSortedRankingRewardList(
    const MstWdRecord* wd, const MasterdataAccessor& master);
List<Ref<const MstWdRewardSetRecord>> GetRewardSetList(
    const MstWdRecord* wd, int64_t place, const MasterdataAccessor& master);

// ---- waves

Ref<const MstWdWaveScheduleRecord> GetRecord(
    const MasterTable<MstWdWaveScheduleRecord>& table, int64_t wdId, int64_t waveNo);
bool IsValid(const MstWdWaveScheduleRecord* wave, Time time);
Ref<const MstWdWaveScheduleRecord> GetValidRecord(
    const MasterTable<MstWdWaveScheduleRecord>& table, int64_t wdId, const QueryContext& context = {});
Ref<const MstWdWaveScheduleRecord> GetNextRecord(
    const MasterTable<MstWdWaveScheduleRecord>& table, int64_t wdId, const QueryContext& context = {});
// The one that ends last of those that have ended, or with `isWaveEnd` of those that have begun.
Ref<const MstWdWaveScheduleRecord> GetLastRecord(
    const MasterTable<MstWdWaveScheduleRecord>& table, int64_t wdId, bool isWaveEnd, const QueryContext& context = {});

// ---- enemies

Ref<const MstWdEnemyRecord> GetRecord(
    const MasterTable<MstWdEnemyRecord>& table, int64_t wdId, MstWdEnemyTypeEnum enemyType);
Ref<const MstWdEnemyRecord> GetRecord(
    const MstWdRecord* wd, const MasterdataAccessor& master, MstWdEnemyTypeEnum enemyType);
Ref<const MstEnemyRecord> GetEnemyRecord(const MstWdEnemyRecord* enemy, const MasterdataAccessor& master);
Ref<const MstWdApostleRecord> GetRecord(const MasterTable<MstWdApostleRecord>& table, int64_t apostleId);
bool IsValid(MstWdEnemyTypeEnum enemyType);
bool IsAnyWeak(MstWdEnemyTypeEnum enemyType);
bool IsAnyWeakBoss(MstWdEnemyTypeEnum enemyType);
Text GetDisplayName(
    MstWdEnemyTypeEnum enemyType, const MasterdataAccessor& master = MasterdataAccessor::Instance()); // may be absent

// ---- what one did in a battle

Text GetDisplayName(
    MstWdBattleGradeEnum grade, const MasterdataAccessor& master = MasterdataAccessor::Instance()); // may be absent
Text GetDisplaySimpleName(
    MstWdBattleGradeEnum grade, const MasterdataAccessor& master = MasterdataAccessor::Instance()); // may be absent
int64_t GetDisplayOrder(MstWdBattleGradeEnum grade, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// What chains beyond the ordinary table add to the damage; per ten thousand.
int64_t GetDamageRate(const MasterTable<MstWdChainDamageRecord>& table, int32_t extraChainCount);

// ---- missions

Ref<const MstWdMissionRecord> GetWdMissionRecord(
    const MasterTable<MstWdMissionRecord>& table, MstMissionActionTypeEnum actionType, MstWdEnemyTypeEnum enemyType);
// The daily ones about enemies of this kind, the easiest first.
List<Ref<const MstWdMissionSetRecord>> GetDailyMissionSetRecordByEnemyType(
    const MasterdataAccessor& master, int64_t wdId, MstWdEnemyTypeEnum enemyType);

// ---- bonuses of spirits and styles; the lists are absent for a run without

List<Ref<const MstWdSpiritBonusRecord>> GetValidRecord(const MasterTable<MstWdSpiritBonusRecord>& table, int64_t wdId);
int64_t GetBonusItemNum(
    const MasterdataAccessor& master, int64_t wdId, int64_t spiritId, int32_t copies); // 1 for an unbroken one
List<Ref<const MstWdStyleBonusRecord>> GetValidRecord(const MasterTable<MstWdStyleBonusRecord>& table, int64_t wdId);
int64_t GetChainNum(const MasterdataAccessor& master, int64_t wdId, int64_t styleId);

} // namespace App
