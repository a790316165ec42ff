#include "tools/fights/Balance.hpp"

#include "records/master/battle.hpp"
#include "stage/FightOrder.hpp"

#include <stdexcept>

namespace App::Balance
{

const std::vector<Run>& Runs()
{
    constexpr int64_t Nettie = 1101300;
    static const std::vector<Run> All{
        {"Alder Stair",
            {{"two crabs", 10000211, 1, 1, {3, 3}}, {"crab, gull", 10000212, 1, 1, {3, 3}},
                {"root, crab", 10000213, 2, 2, {3, 4}}},
            {0, 0}, {11, 11}},
        {"Ticket Hall", {{"crab, two gulls", 1000041, 3, 3, {4, 5}}}, {0, 0}, {9, 9}},
        {"Under the Slip, Wind",
            {{"root, crab", 10000511, 4, 4, {4, 5}}, {"Overdue", 10000516, 5, 5, {4, 6}, Nettie, 0.5}}, {3, 6},
            {19, 28}},
        {"Under the Slip, Fire",
            {{"root, crab", 10000511, 4, 4, {4, 5}}, {"Overdue", 10000517, 5, 5, {4, 6}, Nettie, 0.5}}, {3, 6},
            {19, 28}},
        {"Bellrope Shaft, Landing",
            {{"three crabs", 2010101, 3, 8, {3, 4}, 0, 0}, {"gull, root", 2010102, 3, 8, {3, 4}, 0, 0.1},
                {"root, crab", 2010103, 3, 8, {3, 4}, 0, 0.1}, {"the last crew", 2010104, 5, 8, {3, 4}, 0, 0.1}},
            {0, 0}, {10, 30}},
    };
    return All;
}

Result Play(UnseenFights& fights, const Run& run, UnseenFights::Care care, uint64_t seed)
{
    constexpr int32_t Flasks = 3;
    Result result;
    const auto party = FightOrder::MakeCrew(run.Fights.front().CrewLevel, Flasks);
    for (const Fight& fight : run.Fights)
    {
        for (const auto& [position, unit] : party->Units)
            unit->Chara->Lv = fight.CrewLevel;
        fights.Rest(*party.operator->(), fight.Rest);
        if (fight.GuestStyleId != 0)
            party->Units[MstPartyUnitPositionEnum::Main4] =
                FightOrder::MakeCrew(fight.CrewLevel, 0, fight.GuestStyleId)->Units[MstPartyUnitPositionEnum::Main4];
        const auto setting = MakeRef<BattleBasicData>();
        setting->PartyData = party->CloneBattlePartyData();
        setting->MstBattleSettingRecord = MasterdataAccessor::Instance().Get<MstBattleSettingRecord>().Get(1);
        setting->EnemySetDatas = {EnemySetData::CreateDummyBattle(fight.EnemySetId)};
        setting->EnemySetDatas.front().SetLv(fight.Level);

        const auto outcome = fights.Play(setting, care, seed++);
        if (!outcome.IsOver)
            throw std::runtime_error(std::string(fight.Name) + " never ends, with seed " + std::to_string(seed - 1));
        result.Turns.push_back(outcome.Turns);
        for (const auto& [position, unit] : party->Units)
            if (const auto fought = setting->PartyData->Units.find(position); fought != setting->PartyData->Units.end())
                unit->Status = fought->second->Status;
        party->SupportItem = setting->PartyData->SupportItem;
        if (!outcome.IsWon)
            return result;
    }
    result.IsWon = true;
    return result;
}

} // namespace App::Balance
