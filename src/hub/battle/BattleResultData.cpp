/*
 * Fills in the outcome of a battle while it runs and empties it for the next one. Clear drops
 * BattleCheckLog too, so a new log has to be set before actions or pauses are added, as both write
 * through it unchecked.
 */
#include "hub/battle/BattleResultData.hpp"

#include "core/time/TimeUtil.hpp"

namespace App
{

void BattleResultData::Clear()
{
    // What must survive is moved into a fresh object that then replaces this one, so a field added
    // later is reset unless it is carried over here.
    BattleResultData cleared;
    std::swap(cleared.CharaStatusDatas, CharaStatusDatas);
    std::swap(cleared.SupportItem, SupportItem);
    cleared.PartyMight = PartyMight;
    *this = std::move(cleared);
}

void BattleResultData::SetCharaStatusData(const ClientPartyData* party)
{
    if (!party)
        return;
    CharaStatusDatas.clear();
    for (const auto& [position, unit] : party->Units)
        if (unit)
            CharaStatusDatas[position] = unit->Status;
}

void BattleResultData::SetChainCount(int32_t chainCount, const Ref<ClientPartyUnitData>& unit)
{
    // An equal length returns as well, so the first to reach it stays.
    if (chainCount <= MaxChainCount)
        return;
    MaxChainCount = chainCount;
    if (unit)
        MaxChainUnitData = unit;
}

void BattleResultData::AddBattleActionLogs(const List<Ref<BattleActionLog>>& logs)
{
    for (const auto& log : logs)
    {
        log->EndTime = TimeUtil::ServerTime();
        BattleCheckLog->BattleActionLogs.push_back(log);
    }
}

void BattleResultData::AddBattlePauseLog(Time dateStart)
{
    BattleCheckLog->PauseLogs.push_back(
        MakeRef<PauseLog>(PauseLog{.StartTime = dateStart, .EndTime = TimeUtil::ServerTime()}));
}

void BattleResultData::SetWallDefenseResult(
    const Ref<WalldefenseHelpDisplayData>& helpDisplayData, int64_t damage, int64_t initialDamage, int64_t chain)
{
    // Changes the caller's shared record, so a second call for the same battle would add the
    // damage twice.
    helpDisplayData->DamageSum += damage;
    BattleWallDefenseResult = App::BattleWallDefenseResult{.WalldefenseHelpDisplayData = helpDisplayData,
        .Damage = damage,
        .InitialDamage = std::clamp<int64_t>(initialDamage, 0, damage),
        .Chain = chain};
}

} // namespace App
