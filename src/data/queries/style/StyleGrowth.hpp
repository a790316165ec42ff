// How the values of a style grow with its level and its rarity.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"
#include "records/master/player_style_names.hpp"

#include <map>

namespace App
{

struct GrowthParam
{
    std::map<MstCharaStatusTypeEnum, int64_t> Values;

    int64_t Get(MstCharaStatusTypeEnum statusType) const;
};

GrowthParam GetGrowthParam(const MasterTable<MstPlayerStyleGrowthRecord>& table, int64_t growthId, int32_t level);

// What does not grow; 0 for what does.
int64_t GetStatusValue(const MstPlayerStatusParamRecord* param, MstCharaStatusTypeEnum statusType);

// Per ten thousand, of all rarities up to the current one, and of the next one as far as it is broken in parts.
int64_t GetStatusRate(const MasterTable<MstPlayerRarityGrowthRecord>& table, int64_t rarityGrowthId,
    int64_t currentRarity, int32_t partRarityBreakCnt, MstCharaStatusTypeEnum statusType);

} // namespace App
