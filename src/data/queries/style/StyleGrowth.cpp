/*
 * Works out how the values of a style change with level and rarity. Level growth is interpolated
 * between the two growth rows around the level, while rarity growth is a sum of rates over the
 * rarity rows. GetStatusValue supplies the statuses that have no level growth, so a caller can add
 * it to GrowthParam::Get without counting anything twice.
 */
#include "data/queries/style/StyleGrowth.hpp"

#include "data/rules/common/MstRecordExtensions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"

namespace App
{

namespace
{

using Status = MstCharaStatusTypeEnum;

// A status that isn't listed has a rate of 0, so rarity never raises it.
int64_t RateOf(const MstPlayerRarityGrowthRecord& row, Status statusType)
{
    switch (statusType)
    {
    case Status::MaxHitPoint: return row.MaxHitPointRate;
    case Status::Strength: return row.StrengthRate;
    case Status::Vitality: return row.VitalityRate;
    case Status::Agility: return row.AgilityRate;
    case Status::OverDrivePower: return row.OverDrivePowerRate;
    default: return 0;
    }
}

} // namespace

int64_t GrowthParam::Get(Status statusType) const
{
    const auto value = Values.find(statusType);
    return value == Values.end() ? 0 : value->second;
}

GrowthParam GetGrowthParam(const MasterTable<MstPlayerStyleGrowthRecord>& table, int64_t growthId, int32_t level)
{
    const auto rows = RowsAround(table.Each(growthId), level);
    // Without rows for this growth id the result stays empty, and Get then answers 0 for each
    // status.
    if (!rows.first)
        return {};
    const MstPlayerStyleGrowthRecord &under = *rows.first, &upper = *rows.second;
    // The last two arguments are the span between the rows and the distance into it: with rows at
    // levels 10 and 20, level 13 passes 10 and 3, so a value going from 100 to 200 comes to 130.
    const auto between = [&](int64_t MstPlayerStyleGrowthRecord::* field)
    { return CalcLinerValue(under.*field, upper.*field, upper.Lv - under.Lv, level - under.Lv); };
    return {{{Status::MaxHitPoint, between(&MstPlayerStyleGrowthRecord::MaxHitPoint)},
        {Status::Strength, between(&MstPlayerStyleGrowthRecord::Strength)},
        {Status::Vitality, between(&MstPlayerStyleGrowthRecord::Vitality)},
        {Status::Agility, between(&MstPlayerStyleGrowthRecord::Agility)}}};
}

// The four statuses that GetGrowthParam fills fall to the default here. Keep the two lists apart,
// or the base status would count a value twice.
int64_t GetStatusValue(const MstPlayerStatusParamRecord* param, Status statusType)
{
    if (!param)
        return 0;
    switch (statusType)
    {
    case Status::Critical: return param->Critical;
    case Status::CriticalDamage: return param->CriticalDamage;
    case Status::Move: return param->Move;
    case Status::MaxBattlePoint: return param->MaxBattlePoint;
    case Status::Accuracy: return param->Accuracy;
    case Status::Evasion: return param->Evasion;
    case Status::Guard: return param->Guard;
    case Status::GuardEffect: return param->GuardEffect;
    case Status::OverDrivePower: return param->OverDrivePower;
    case Status::SpellRate: return param->SpellRate;
    case Status::BattlePoint: return param->BattlePoint;
    default: return 0;
    }
}

// Rates add up over the rarities, whatever the order of the rows. At rarity 3, rows up to 3 count
// in full, row 4 counts by its share of broken parts, and rows from 5 on don't count.
int64_t GetStatusRate(const MasterTable<MstPlayerRarityGrowthRecord>& table, int64_t rarityGrowthId,
    int64_t currentRarity, int32_t partRarityBreakCnt, Status statusType)
{
    int64_t sum = 0;
    for (const auto& row : table.Each(rarityGrowthId))
    {
        const int64_t rate = RateOf(row, statusType);
        if (row.Rarity <= currentRarity)
            sum += rate;
        else if (row.Rarity == currentRarity + 1)
            sum += CalcLinerValue(0, rate, PartsOfRarityBreak, partRarityBreakCnt);
    }
    return sum;
}

} // namespace App
