// How an enemy grows with its level.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "records/master/common_names.hpp"
#include "records/master/enemy_names.hpp"
#include "records/user/dungeon_run_names.hpp"

namespace Shared
{

Ref<const MstEnemyRecord> GetEnemyRecord(const BattleEnemyData& enemy, const MasterdataAccessor& master);

struct EnemyLvParam // per cent of the enemy's own values
{
    int64_t HpRate = 0, AtkRate = 0, DefRate = 0, AgiRate = 0, AccRate = 0, EvaRate = 0;
};

EnemyLvParam GetEnemyLvParam(const MasterTable<MstEnemyLvParamRecord>& table, int64_t keyId, int32_t level);
EnemyLvParam CalcParam(const MstEnemyLvParamRecord* under, const MstEnemyLvParamRecord* upper, int32_t level);

// Per cent; 100 for a status that doesn't grow.
FixedValueInt64 GetLevelRatio(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, int32_t level, MstCharaStatusTypeEnum statusType);
int64_t GetLevelStatus(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, int32_t level, MstCharaStatusTypeEnum statusType);

} // namespace Shared
