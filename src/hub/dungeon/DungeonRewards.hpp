#pragma once
#include "hub/drama/StoryProgress.hpp"
#include "hub/dungeon/DungeonRewardInfo.hpp"
#include "hub/HubBase.hpp"
#include "hub/party/ClientPartyBattleResult.hpp"
#include "records/user/dungeon_run.hpp"

#include <map>

namespace App
{

struct BattleResultData;
struct ClientPartyData;

enum class DungeonBattleResultType : int32_t
{
    None,
    Lose,
    Win
};

// What happens on a run, as it happens: kept with the run, and in the player's data on this device until the report.
class DungeonRewards : public virtual HubBase
{
public:
    DungeonRewardInfo CalcDungeonHoldRewardInfo(); // what the party carries so far

    struct DungeonBattle
    {
        DungeonBattleResultType ResultType{};
        int64_t WorldLayerId = 0, DungeonId = 0;
        List<int32_t> SymbolNos; // whom the party has met on the map
        int64_t EventBattleId = 0; // or in a story; 0 for none
    };
    // `calculated` is what the fight was worth before it began. The party that fought takes its levels over.
    void SetDungeonBattleResult(const DungeonBattle& battle, const BattleResultData& result, ClientPartyData& party,
        const ClientPartyBattleResult& calculated);

    struct DungeonDramaResult
    {
        StoryProgress::UnlockDramaResult UnlockDramaResult;
        std::map<int64_t, MstPartyEditTypeEnum> PartyEdits; // who joins and who leaves
        List<Ref<const MstPartyEditRecord>> PartyEditRecords = List<Ref<const MstPartyEditRecord>>::Empty();
        CalcBond::Result BondResult;
        int64_t AddHpRate = 0;
        int64_t AddOdValue = 0;
    };
    DungeonDramaResult SetDungeonDramaResult(int64_t questId, int64_t worldLayerId, const DramaResult& result);

private:
    void LogBattle(const DungeonBattle& battle, const BattleResultData& result, const ClientPartyData& party);
    void TakeLevels(const ClientPartyBattleResult& calculated);
    void ForgetRoute(int64_t worldLayerId);
};

} // namespace App
