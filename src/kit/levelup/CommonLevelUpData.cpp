/*
 * Reduces a battle result to the levels before and after that the level-up panels need, and
 * answers whether anything has changed. Of copies the units by position and adds the party's own
 * spirit if there is one. The queries go over the same data, and CommonLevelUp uses them to decide
 * whether to play at all.
 */
#include "kit/levelup/CommonLevelUpData.hpp"

#include "hub/party/ClientPartyBattleResult.hpp"

#include <algorithm>

namespace App
{

CommonLevelUpData CommonLevelUpData::Of(const ClientPartyBattleResult& result)
{
    CommonLevelUpData data;
    // The result has one limit break count per spirit, used for both before and after, so the
    // spirit's values can differ only through its level.
    for (const auto& [position, unit] : result.UnitResults)
        data.UnitDatas[position] = {.StyleId = unit.StyleId,
            .BeforeLv = unit.CharaBeforeLvData.Lv,
            .AfterLv = unit.CharaAfterLvData.Lv,
            .InitRarity = unit.StyleInitRarityWhenAcquisition,
            .RarityBreakCnt = unit.StyleRarityBreakCnt,
            .PartRarityBreakCnt = unit.PartRarityBreakCnt,
            .SpiritId = unit.SpiritId,
            .SpiritBeforeLv = unit.SpiritBeforeLvData.Lv,
            .SpiritAfterLv = unit.SpiritAfterLvData.Lv,
            .SpiritBeforeLimitBreakCnt = unit.SpiritLimitBreakCnt,
            .SpiritAfterLimitBreakCnt = unit.SpiritLimitBreakCnt};
    // Left unset without a main spirit. When set, the style and its levels keep their zeros, so
    // IsLevelUp is false and only the spirit can count.
    if (result.MainSpiritId > 0)
        data.ProtectionSpiritData = CommonLevelUpUnitData{.SpiritId = result.MainSpiritId,
            .SpiritBeforeLv = result.MainSpiritBeforeLvData.Lv,
            .SpiritAfterLv = result.MainSpiritAfterLvData.Lv,
            .SpiritBeforeLimitBreakCnt = result.MainSpiritLimitBreakCnt,
            .SpiritAfterLimitBreakCnt = result.MainSpiritLimitBreakCnt};
    return data;
}

bool CommonLevelUpData::IsLevelUpCharacter() const
{
    // One changed level is enough: 10 to 11 counts, 10 to 10 doesn't. Without units the answer is
    // false.
    return std::ranges::any_of(UnitDatas, [](const auto& unit) { return unit.second.IsLevelUp(); });
}

bool CommonLevelUpData::IsLevelUpSpirit() const
{
    // The optional is tested before it is read, as a party may have no spirit of its own.
    return (ProtectionSpiritData && ProtectionSpiritData->IsSpiritLevelUp())
        || std::ranges::any_of(UnitDatas, [](const auto& unit) { return unit.second.IsSpiritLevelUp(); });
}

} // namespace App
