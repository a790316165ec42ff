#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"

#include <map>

namespace App
{

// What a style has by itself, without gear and abilities.
class PlayerStyleStatusParam
{
public:
    int64_t Get(MstCharaStatusTypeEnum statusType) const;
    void Add(MstCharaStatusTypeEnum statusType, int64_t value) { _values[statusType] += value; }

private:
    std::map<MstCharaStatusTypeEnum, int64_t> _values;
};

// At a level; the second one at a rarity, too: that which it began with and the breaks since, the last one in parts.
PlayerStyleStatusParam CreatePlayerStyleBaseStatusParam(
    int64_t styleId, int32_t level, const MasterdataAccessor& master = MasterdataAccessor::Instance());
PlayerStyleStatusParam CreatePlayerStyleStatusParam(int64_t styleId, int32_t level, int64_t initRarity,
    int32_t rarityBreakCnt, int32_t partRarityBreakCnt,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
