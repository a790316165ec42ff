#pragma once
#include "hub/battle/BattleModeData.hpp"
#include "hub/battle/BattleTotalizingData.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/user/play_log.hpp"

#include <optional>

namespace App
{

// What a battle hands back to the mode that began it.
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
    Ref<ClientPartyUnitData> MaxChainUnitData; // who came furthest
    App::BattleTotalizingData BattleTotalizingData;
    Ref<Shared::BattleCheckLog> BattleCheckLog;
    std::optional<App::BattleEscapeResult> BattleEscapeResult;
    std::optional<App::BattleSeasonChallengeResult> BattleSeasonChallengeResult;
    std::optional<App::BattleWallDefenseResult> BattleWallDefenseResult;
};

} // namespace App
