/*
 * Keeps a snapshot of a party around a battle: who took part, with which blessing spirit, and the
 * levels before and after. Setup has to run first, as it fills UnitResults by position; the after
 * values start equal to the before values and are meant to be moved on later. The lookups then
 * search these results for the player's own characters.
 */
#include "hub/party/ClientPartyBattleResult.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "hub/party/ClientPartyData.hpp"

namespace App
{

// Without a hub the player's id counts as 0.
bool ClientPartyBattleResult::UnitResult::IsOwner() const { return UserId == (Hub() ? Hub()->GetUserId() : 0); }

void ClientPartyBattleResult::Setup(const ClientPartyData& party)
{
    const MasterdataAccessor& master = Master();
    const int32_t maxLv = Hub() ? GetCharaMaxLv(&Hub()->User()) : 0;
    for (const auto& [position, unit] : party.Units)
    {
        if (!unit || !unit->Chara || !unit->Style)
            continue;
        UnitResult result{.UserId = unit->UserId,
            .CharaId = unit->Chara->CharaId,
            .StyleId = unit->Style->StyleId,
            .StyleInitRarityWhenAcquisition = unit->Style->InitRarityWhenAcquisition,
            .StyleRarityBreakCnt = unit->Style->RarityBreakCnt,
            .PartRarityBreakCnt = unit->Style->PartRarityBreakCnt};
        // Before and after start out the same, so IsCharaLvUp is false until the after value
        // changes. If the conversion yields nothing, both keep their defaults.
        if (const auto lv = CalcCharaLv::LvData::Convert(unit->Chara, maxLv, 0))
            result.CharaBeforeLvData = result.CharaAfterLvData = *lv;
        if (const auto& spirit = unit->BlessingSpirit)
        {
            result.SpiritId = spirit->SpiritId;
            result.SpiritLimitBreakCnt = spirit->LimitBreakCnt;
            result.SpiritUniqueIdx = spirit->UniqueIdx;
            if (const auto lv = CalcSpiritLv::LvData::Convert(master, spirit, 0))
                result.SpiritBeforeLvData = result.SpiritAfterLvData = *lv;
        }
        UnitResults[position] = result;
    }
    // Zeros stand for a party without a main spirit. Its level data aren't set here.
    MainSpiritId = party.MainSpirit ? party.MainSpirit->SpiritId : 0;
    MainSpiritLimitBreakCnt = party.MainSpirit ? party.MainSpirit->LimitBreakCnt : 0;
    MainSpiritUniqueIdx = party.MainSpirit ? party.MainSpirit->UniqueIdx : 0;
}

// Checks the owner too, since a borrowed member may be the same character. The pointer leads into
// UnitResults and is valid as long as that entry exists.
const ClientPartyBattleResult::UnitResult* ClientPartyBattleResult::GetUnitResultByOwnerCharaId(int64_t charaId) const
{
    for (const auto& [position, result] : UnitResults)
        if (result.IsOwner() && result.CharaId == charaId)
            return &result;
    return nullptr;
}

int64_t ClientPartyBattleResult::GetCharaBonusExp(int64_t charaId) const
{
    const UnitResult* result = GetUnitResultByOwnerCharaId(charaId);
    return result ? result->CharaBonusExp : 0;
}

// Takes the bonus off the first own character who received more than it: 1200 added with a bonus
// of 200 gives 1000. Those with nothing beyond their bonus are passed over, and if nobody is left
// the answer is 0.
int64_t ClientPartyBattleResult::GetCharaBaseExp() const
{
    for (const auto& [position, result] : UnitResults)
        if (result.IsOwner() && result.CharaBonusExp < result.CharaAfterLvData.RequestAddExp)
            return result.CharaAfterLvData.RequestAddExp - result.CharaBonusExp;
    return 0;
}

} // namespace App
