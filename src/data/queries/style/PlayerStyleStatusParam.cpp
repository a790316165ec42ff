/*
 * Builds the status values of a style in two stages. The base stage adds the fixed values from the
 * status record to those that grow with the level; the second stage starts from that result and
 * raises each value by the rate its rarity has earned. Both walk all values of the status enum, so
 * a status without data simply ends up as 0.
 */
#include "data/queries/style/PlayerStyleStatusParam.hpp"

#include "data/queries/style/StyleGrowth.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"

namespace App
{

// Looks the value up with find, as operator[] would insert an entry and can't be used in a const
// method.
int64_t PlayerStyleStatusParam::Get(MstCharaStatusTypeEnum statusType) const
{
    const auto value = _values.find(statusType);
    return value == _values.end() ? 0 : value->second;
}

PlayerStyleStatusParam CreatePlayerStyleBaseStatusParam(
    int64_t styleId, int32_t level, const MasterdataAccessor& master)
{
    PlayerStyleStatusParam status;
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // An unknown style gives an empty set, in which each status reads as 0.
    if (!style)
        return status;
    const auto param = GetStatusParamId(style, master);
    const auto growth = GetGrowthParam(master.Get<MstPlayerStyleGrowthRecord>(), style->GrowthId, level);
    for (const EnumMember& member : ValuesOf<MstCharaStatusTypeEnum>())
    {
        const auto statusType = MstCharaStatusTypeEnum(member.Value);
        status.Add(statusType, GetStatusValue(param, statusType) + growth.Get(statusType));
    }
    return status;
}

PlayerStyleStatusParam CreatePlayerStyleStatusParam(int64_t styleId, int32_t level, int64_t initRarity,
    int32_t rarityBreakCnt, int32_t partRarityBreakCnt, const MasterdataAccessor& master)
{
    auto status = CreatePlayerStyleBaseStatusParam(styleId, level, master);
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style)
        return status;
    const int64_t rarity = CalcRarityId(initRarity, rarityBreakCnt);
    for (const EnumMember& member : ValuesOf<MstCharaStatusTypeEnum>())
    {
        const auto statusType = MstCharaStatusTypeEnum(member.Value);
        const int64_t rate = GetStatusRate(
            master.Get<MstPlayerRarityGrowthRecord>(), style->RarityGrowthId, rarity, partRarityBreakCnt, statusType);
        // The rate is per ten thousand: a base of 2000 at a rate of 1500 gains 2000 * 15 / 100 =
        // 300 and ends at 2300. Each status is read before its own bonus is added, so the bonus
        // isn't compounded.
        if (rate > 0)
            status.Add(statusType,
                int64_t(FixedValueInt64(status.Get(statusType)) * FixedValueInt64::OfHundredths(rate) / 100));
    }
    return status;
}

} // namespace App
