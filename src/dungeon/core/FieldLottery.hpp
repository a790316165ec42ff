#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/DungeonEnemyInfo.hpp"
#include "dungeon/things/DungeonHpObject.hpp"
#include "dungeon/things/DungeonItemSpawn.hpp"
#include "dungeon/things/DungeonTreasureObject.hpp"
#include "records/master/dungeon_drop_names.hpp"
#include "records/master/keyword.hpp"

namespace App
{

struct DungeonGimmickInfo
{
    int64_t GimmickSwitchBit = 0; // switches that are on

    void Clear() { GimmickSwitchBit = 0; }
    void AddGimmickSwitch(int64_t flag) { GimmickSwitchBit |= flag; }
};

// Puts onto the map what the server has drawn for this run, and takes away what the run has already had.
class FieldLottery : public virtual FieldBase
{
public:
    DungeonGimmickInfo GimmickInfo;

    // ---- foes: EnemyTables.cpp

    static void CreateEnemyInfo(int64_t dungeonId, const DungeonLotteryData& lottery, DungeonEnemyInfo& enemyInfo);
    void AppendEnemyLvUp(int64_t value, DungeonEnemyInfo& enemyInfo); // a chest has made them stronger
    static void CheckEventEnemy(std::map<int64_t, EnemySetData>& sets, int64_t addLv);
    void SetEventEnemyClearLabel(int64_t questId);
    std::map<int64_t, int64_t> CreateLastEventBattleDictionary() const; // the last fight before each way out

    // ---- things

    struct AppendParam
    {
        MstDungeonTreasureAppendTypeEnum Type{};
        int64_t Num = 0;
    };
    static AppendParam GetTreasureAppendParam(int64_t appendId);
    struct TakenTreasures // what chests of a run that goes on have done
    {
        std::vector<int64_t> PopEnemys; // called by their numbers
        int64_t AddEnemyLv = 0;
    };
    TakenTreasures SetupTreasureInfo(bool restart, const DungeonExploringData& run, const DungeonLotteryData& lottery,
        const Callback<void(DungeonTreasureObject*)>& onTouch);
    void SetupSupportItemInfo(const DungeonExploringData& run, const Callback<bool(DungeonHpObject*)>& onTouch);
    std::vector<int64_t> SetupGimmickInfo(const DungeonExploringData& run); // whom open gates have called
    void SetupDungeonItemSpawn(
        const DungeonItemSpawn::Setting& setting, const Callback<bool(DungeonItemObject*)>& onTouch);
    void SetSupportItem(ClientPartyData& partyData, bool supply); // flasks are filled up
    void CreateRandomEvent(const DungeonLotteryData& lottery);

    static int32_t MaxLevelKeywordNum(MstKeywordTypeEnum keywordType); // of the town, at their highest level

protected:
    FieldLottery();
};

} // namespace App
