#pragma once
#include "core/App.hpp"
#include "records/master/common.hpp"

#include <map>
#include <optional>

namespace App
{

struct ClientPartyBattleResult;

// Whose levels have risen, as CommonLevelUp shows it.
struct CommonLevelUpUnitData
{
    int64_t StyleId = 0; // 0: the spirit alone
    int32_t BeforeLv = 0, AfterLv = 0;
    int64_t InitRarity = 0; // with which the style came
    int32_t RarityBreakCnt = 0, PartRarityBreakCnt = 0;
    int64_t SpiritId = 0; // 0: none
    int32_t SpiritBeforeLv = 0, SpiritAfterLv = 0;
    int32_t SpiritBeforeLimitBreakCnt = 0, SpiritAfterLimitBreakCnt = 0;

    bool IsLevelUp() const { return BeforeLv != AfterLv; }
    bool IsSpiritLevelUp() const { return SpiritBeforeLv != SpiritAfterLv; }
};

struct CommonLevelUpData
{
    std::map<MstPartyUnitPositionEnum, CommonLevelUpUnitData> UnitDatas;
    std::optional<CommonLevelUpUnitData> ProtectionSpiritData; // the party's own; only what tells of the spirit counts

    static CommonLevelUpData Of(const ClientPartyBattleResult& result);

    bool IsLevelUpCharacter() const;
    bool IsLevelUpSpirit() const;
    bool IsLevelUpAny() const { return IsLevelUpCharacter() || IsLevelUpSpirit(); }
};

} // namespace App
