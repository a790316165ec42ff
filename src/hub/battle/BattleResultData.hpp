#pragma once
#include "hub/battle/BattleModeData.hpp"
#include "hub/battle/BattleTotalizingData.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/user/play_log.hpp"

#include <optional>

namespace App
{

// What a battle hands back to the mode that began it. A copy has its own counts, and shares the records of the party.
struct BattleResultData
{
    BattleConstants::BattleResultEnum BattleResultEnum{};
    bool IsGiveUp = false;
    std::map<MstPartyUnitPositionEnum, Ref<CharaStatusData>> CharaStatusDatas; // at the end
    ClientPartySupportItem SupportItem; // what is left
    int64_t PartyMight = 0;
    int32_t MaxChainCount = 0;
    bool IsRetry = false; // the player wants to try again
    int32_t ContinueCount = 0;
    int64_t UseFreeGem = 0, UsePayGem = 0; // spent on continues
    Ref<ClientPartyUnitData> MaxChainUnitData; // who first came furthest
    App::BattleTotalizingData BattleTotalizingData;
    Ref<Shared::BattleCheckLog> BattleCheckLog; // from the start of a battle on
    std::optional<App::BattleEscapeResult> BattleEscapeResult;
    std::optional<App::BattleSeasonChallengeResult> BattleSeasonChallengeResult;
    std::optional<App::BattleWallDefenseResult> BattleWallDefenseResult;

    void Clear(); // party and might stay until the end of the next battle
    void SetCharaStatusData(const ClientPartyData* party); // nothing for none
    void SetChainCount(int32_t chainCount, const Ref<ClientPartyUnitData>& unit);

    void AddBattleActionLogs(const List<Ref<BattleActionLog>>& logs); // of an action that ends now
    void AddBattlePauseLog(Time dateStart); // of a pause that ends now

    // The leader's losses are added to what the neighbours know of it.
    void SetWallDefenseResult(
        const Ref<WalldefenseHelpDisplayData>& helpDisplayData, int64_t damage, int64_t initialDamage, int64_t chain);
};

} // namespace App
