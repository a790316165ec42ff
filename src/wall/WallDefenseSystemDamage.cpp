/*
 * Works out on the client what the shells do before the first turn, and how many links coats add
 * to the chain. GetInitialDamage joins the might of the units in the two sub positions, the rate
 * for the foe's dislikes, the chain and the number of shells. Rates are kept as percentages, so
 * each product of them is divided by 100 again.
 */
#include "battle/rules/attack/DamageChain.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/event/MstWalldefenseRecordExtensions.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "hub/party/ClientParties.hpp"
#include "records/master/battle.hpp"
#include "records/master/player_style.hpp"
#include "wall/WallDefenseSystem.hpp"

#include <algorithm>

namespace App
{

namespace
{

// The row in the master data wins, even with a Param of 0; the other value counts only while there
// is no row.
int64_t GetCoefficient(MstBattleSystemTypeEnum type, int64_t otherwise)
{
    const auto row = GetBattleSystemTypeParamRecord(Master().Get<MstBattleSystemTypeParamRecord>(), type);
    return row ? row->Param : otherwise;
}

// Empty positions are left out. With nobody in either, the might comes to 0 and the rate stays at
// 100.
std::vector<Ref<ClientPartyUnitData>> GetSubs(const ClientPartyData& party) // those who stand behind
{
    std::vector<Ref<ClientPartyUnitData>> subs;
    for (const auto position : {MstPartyUnitPositionEnum::Sub1, MstPartyUnitPositionEnum::Sub2})
        if (const auto unit = party.GetUnit(position))
            subs.push_back(unit);
    return subs;
}

} // namespace

int64_t WallDefenseSystem::GetSubMight(const ClientPartyData& party, const MightSetting* setting)
{
    int64_t might = 0;
    for (const auto& unit : GetSubs(party))
        might += unit->GetMight(setting);
    return might;
}

FixedValueInt64 WallDefenseSystem::GetSubMightRate(
    const ClientPartyData& party, const List<MstAttributionEnum>& attributions, int64_t param)
{
    // With a param of 5000 each match adds 50. Weapon and magic are matched separately, so one
    // unit with both brings the rate from 100 to 200; an attribution that is listed twice still
    // counts once.
    FixedValueInt64 rate = 100;
    for (const auto& unit : GetSubs(party))
        if (const auto style = Master().Get<MstPlayerStyleRecord>().Get(unit->Style->StyleId))
            for (const auto attribution : {GetWeaponAttribution(style, Master()),
                     FieldOf(GetMagicAttribution(style, Master()), &MstMagicAttributionRecord::Attribution)})
                if (std::ranges::count(attributions, attribution) > 0)
                    rate = rate + FixedValueInt64::OfHundredths(param);
    return rate;
}

int64_t WallDefenseSystem::GetInitialDamage(int64_t graceCount, int64_t specialItemCount, const ClientPartyData& party,
    const List<MstAttributionEnum>& attributions, int32_t chainNum, int64_t lottery)
{
    const FixedValueInt64 whole = 100;
    const int64_t weakness = GetCoefficient(MstBattleSystemTypeEnum::WdInitialDamageCoefA, 5000);
    const int64_t power = GetCoefficient(MstBattleSystemTypeEnum::WdInitialDamageCoefB, 10000);
    // A might of 1000 at a rate of 150 makes 100 + 1000 * 150 / 100 = 1600 for each shell.
    const FixedValueInt64 perShell =
        whole + FixedValueInt64(GetSubMight(party, nullptr)) * GetSubMightRate(party, attributions, weakness) / whole;
    const FixedValueInt64 chain = (FixedValueInt64::OfHundredths(GetChainDamageRate(chainNum)) + whole) / whole;
    // Two shells of 1600, a chain rate of 5000 (a factor of 1.5), a lottery of 100 and a power of
    // 10000 give 4800. Without any shells it is 0.
    return int64_t(FixedValueInt64(graceCount + specialItemCount) * perShell * chain
        * FixedValueInt64::OfHundredths(lottery) * FixedValueInt64::OfHundredths(power) / whole);
}

int64_t WallDefenseSystem::GetStyleBonusNum() const
{
    int64_t links = 0;
    for (const auto partyNo : GetWdPartyNos())
        links += GetStyleBonusNum(Hub<ClientParties>()->GetClientPartyData(int32_t(partyNo)));
    return links;
}

int64_t WallDefenseSystem::GetStyleBonusNum(const ClientPartyData* party) const
{
    // A party that is absent passes on an empty list, so the sum over the parties needs no check
    // of its own.
    auto styleIds = List<int64_t>::Empty();
    if (party)
        for (const auto& unit : party->ValidUnits())
            styleIds.push_back(unit->Style->StyleId);
    return Shared::GetStyleBonusNum(_wdRecord, Master(), styleIds);
}

} // namespace App
