/*
 * Works out an enemy's status at a level. GetLevelStatus asks GetLevelRatio for a percentage,
 * which comes from the two parameter rows around the level by way of GetEnemyLvParam and
 * CalcParam, and scales the enemy's own value by it. Statuses that don't grow skip this path and
 * are read straight from the enemy's row or, for the barrier, from the battle system's parameters.
 */
#include "data/rules/battle/EnemyGrowth.hpp"

#include "data/rules/common/MstRecordExtensions.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "records/user/dungeon_run.hpp"

#include <algorithm>

namespace Shared
{

Ref<const MstEnemyRecord> GetEnemyRecord(const BattleEnemyData& enemy, const MasterdataAccessor& master)
{
    return master.Get<MstEnemyRecord>().Get(enemy.EnemyId);
}

EnemyLvParam GetEnemyLvParam(const MasterTable<MstEnemyLvParamRecord>& table, int64_t keyId, int32_t level)
{
    const auto [under, upper] = RowsAround(table.Each(keyId), level);
    return CalcParam(under, upper, level);
}

EnemyLvParam CalcParam(const MstEnemyLvParamRecord* under, const MstEnemyLvParamRecord* upper, int32_t level)
{
    // Without rows on both sides the rates are 0, not 100, so a status that grows comes out as 0
    // and not as the enemy's own value.
    if (!under || !upper)
        return {};
    // Each rate lies on a line between the two rows. With 100 at level 10 and 200 at level 20,
    // level 15 passes a span of 10 and a distance of 5, which gives 150.
    const auto rate = [&](int64_t MstEnemyLvParamRecord::* field)
    { return CalcLinerValue(under->*field, upper->*field, upper->Lv - under->Lv, level - under->Lv); };
    return {rate(&MstEnemyLvParamRecord::HpRate), rate(&MstEnemyLvParamRecord::AtkRate),
        rate(&MstEnemyLvParamRecord::DefRate), rate(&MstEnemyLvParamRecord::AgiRate),
        rate(&MstEnemyLvParamRecord::AccRate), rate(&MstEnemyLvParamRecord::EvaRate)};
}

FixedValueInt64 GetLevelRatio(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, int32_t level, MstCharaStatusTypeEnum statusType)
{
    // A null enemy is looked up under key 0, so this method can be called without one.
    const EnemyLvParam param =
        GetEnemyLvParam(master.Get<MstEnemyLvParamRecord>(), enemy ? enemy->LvParamId : 0, level);
    switch (statusType)
    {
    case MstCharaStatusTypeEnum::MaxHitPoint:
    case MstCharaStatusTypeEnum::HitPoint: return param.HpRate;
    case MstCharaStatusTypeEnum::Agility: return param.AgiRate;
    case MstCharaStatusTypeEnum::Accuracy: return param.AccRate;
    case MstCharaStatusTypeEnum::Evasion: return param.EvaRate;
    case MstCharaStatusTypeEnum::Attack: return param.AtkRate;
    case MstCharaStatusTypeEnum::Defense: return param.DefRate;
    // 100 per cent leaves a value as it is, so a status without a rate of its own can still be
    // multiplied by the result.
    default: return 100;
    }
}

int64_t GetLevelStatus(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, int32_t level, MstCharaStatusTypeEnum statusType)
{
    // Must come before the switch, whose cases read the enemy's fields directly.
    if (!enemy)
        return 0;
    // The value becomes a whole number last, after the rate is applied, so that fractions of the
    // base still count. A base of 12.5 at 200 per cent gives 25; cut to 12 first, it would give
    // 24.
    const auto grown = [&](FixedValueInt64 base)
    { return int64_t(base * GetLevelRatio(enemy, master, level, statusType) / 100.0f); };
    // For fields stored in hundredths: 1250 stands for 12.5.
    const auto grownHundredths = [&](int64_t base) { return grown(FixedValueInt64::OfHundredths(base)); };

    switch (statusType)
    {
    case MstCharaStatusTypeEnum::MaxHitPoint:
    case MstCharaStatusTypeEnum::HitPoint: return grownHundredths(enemy->MaxHitPoint);
    case MstCharaStatusTypeEnum::Agility: return grownHundredths(enemy->Agility);
    case MstCharaStatusTypeEnum::Attack: return grownHundredths(enemy->Atk);
    case MstCharaStatusTypeEnum::Defense: return grownHundredths(enemy->Def);
    // Accuracy and evasion are stored as whole values, so they grow without the step from
    // hundredths; using the other helper would make them a hundred times smaller.
    case MstCharaStatusTypeEnum::Accuracy: return grown(enemy->Accuracy);
    case MstCharaStatusTypeEnum::Evasion: return grown(enemy->Evasion);
    // From here on the level plays no part.
    case MstCharaStatusTypeEnum::Critical: return enemy->Critical;
    case MstCharaStatusTypeEnum::CriticalDamage: return enemy->CriticalDamage;
    case MstCharaStatusTypeEnum::Guard: return enemy->Guard;
    case MstCharaStatusTypeEnum::GuardEffect: return enemy->GuardEffect;
    case MstCharaStatusTypeEnum::BreakPoint:
    case MstCharaStatusTypeEnum::MaxBreakPoint: return enemy->BreakPoint;
    // Whole division drops the rest: 350 gives 3.
    case MstCharaStatusTypeEnum::Move: return enemy->Move / 100;
    // The same for each enemy, since it is a setting of the battle system; 0 if the setting has no
    // row.
    case MstCharaStatusTypeEnum::BarrierMaxRate:
    {
        const auto param = GetBattleSystemTypeParamRecord(
            master.Get<MstBattleSystemTypeParamRecord>(), MstBattleSystemTypeEnum::BarrierMaxRate);
        return param ? param->Param : 0;
    }
    default: return 0;
    }
}

} // namespace Shared
