#pragma once
#include "core/App.hpp"
#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"

#include <map>

namespace App
{

struct ClientPartyData;

// What a battle gives a party, as the client works it out before the server confirms it.
struct ClientPartyBattleResult
{
    struct UnitResult
    {
        int64_t UserId = 0, CharaId = 0, StyleId = 0;
        int64_t StyleInitRarityWhenAcquisition = 0;
        int32_t StyleRarityBreakCnt = 0, PartRarityBreakCnt = 0;
        CalcCharaLv::LvData CharaBeforeLvData, CharaAfterLvData;
        CalcSpiritLv::LvData SpiritBeforeLvData, SpiritAfterLvData; // of the one that blesses
        int64_t CharaBonusExp = 0; // on top of the battle's
        int64_t SpiritId = 0;
        int32_t SpiritLimitBreakCnt = 0;
        int64_t SpiritUniqueIdx = 0;

        bool IsOwner() const; // the player's own
        bool IsCharaLvUp() const { return CharaAfterLvData.Lv > CharaBeforeLvData.Lv; }
        bool IsSpiritLvUp() const { return SpiritAfterLvData.Lv > SpiritBeforeLvData.Lv; }
    };

    int64_t AddGold = 0;
    int64_t AddEventItem = 0;
    std::map<int64_t, int32_t> TreasureModelIds; // how many weapons lie in each kind of chest
    std::map<int64_t, int32_t> DungeonItemIds;
    std::map<MstPartyUnitPositionEnum, UnitResult> UnitResults;
    int64_t MainSpiritId = 0;
    int32_t MainSpiritLimitBreakCnt = 0;
    int64_t MainSpiritUniqueIdx = 0;
    CalcSpiritLv::LvData MainSpiritBeforeLvData, MainSpiritAfterLvData;

    void Setup(const ClientPartyData& party); // everybody as before the battle
    const UnitResult* GetUnitResultByOwnerCharaId(int64_t charaId) const;
    int64_t GetCharaBonusExp(int64_t charaId) const;
    int64_t GetCharaBaseExp() const; // before anybody's bonus
    bool IsMainSpiritLvUp() const { return MainSpiritAfterLvData.Lv > MainSpiritBeforeLvData.Lv; }
};

} // namespace App
