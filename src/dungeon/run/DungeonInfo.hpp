#pragma once
#include "dungeon/DungeonEnemyInfo.hpp"
#include "dungeon/DungeonStartData.hpp"
#include "hub/party/ClientPartyBattleResult.hpp"

namespace App
{

struct DungeonEncountInfo // the foe that the crew has bumped into
{
    int32_t SymbolNo = 0;
    bool Received = false; // until the fight is over; nobody else comes meanwhile

    void Clear() { *this = {}; }
};

struct DungeonBattleInfo // the fight that is under way
{
    int64_t EventBattleId = 0; // 0 for one with foes of the map
    std::vector<int32_t> EnemySymbols; // whoever chased the crew, and last the one that it met
    ClientPartyBattleResult BattleResult; // what it is worth, worked out before
    Ref<ClientPartyData> PartyBefore; // as it came there: so it tries again
    bool Canceled = false; // it could not be built

    void Clear() { *this = {}; }
    bool IsEventBattle() const { return EventBattleId > 0; }
};

struct DungeonResultInfo // how the run ends
{
    DungeonExploringResultType ResultType{};
    int32_t ExitDestNo = 0; // which way a won one led

    void SetResultWin(int32_t exitDestNo) { *this = {DungeonExploringResultType::Win, exitDestNo}; }
    void SetResultLose() { *this = {DungeonExploringResultType::Lose, 0}; }
    void SetResultHomeReturn() { *this = {DungeonExploringResultType::HomeReturn, 0}; }
    void Clear() { *this = {}; }
    bool IsExistResult() const { return ResultType != DungeonExploringResultType::None; }
};

// All that a run knows of itself.
struct DungeonInfo
{
    int64_t QuestId = 0, WorldLayerId = 0, DungeonId = 0, QuestElementSubId = 0;
    int64_t EventId = 0, RescueLayer = 0, RescueFloor = 0;
    bool Restart = false; // it goes on
    DungeonDefine::SystemMode SystemMode{};
    bool IsNeedHpInitialized = false, IsInheritParty = false;
    DungeonExploringResultType LatestResult{}; // as the server has accepted it
    Ref<DungeonLotteryData> LotData;
    Ref<ClientPartyData> PartyData;
    Callback<void(std::string sceneName)> OnClickTransitionScene;
    int64_t BgmId = 0, AmbId = 0;
    DungeonEnemyInfo EnemyInfo;
    DungeonEncountInfo EncountInfo;
    DungeonBattleInfo BattleInfo;
    DungeonResultInfo ResultInfo;

    DungeonInfo() = default;
    explicit DungeonInfo(const DungeonStartData& start);

    void ClearDungeonStart();
    bool IsNeedResult() const { return ResultInfo.IsExistResult(); }
};

} // namespace App
