#pragma once
#include "core/App.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/user/dungeon_run.hpp"

#include <optional>
#include <vector>

namespace App
{

// The player's values before or after a quest, which the result screens compare.
struct QuestResultDiffData
{
    MstDungeonStarEnum StarMission{}; // of the dungeon
    int64_t UserRank = 0;
    int64_t NextUserExp = 0, DispUserExp = 0; // within the rank
    int64_t WeaponNumMax = 0;
    int64_t Stamina = 0; // at most
};

struct QuestElementResultDungeonData
{
    int64_t DungeonId = 0;
    Ref<DungeonResultData> DungeonResult;
    std::optional<QuestResultDiffData> BeforeDiffData, AfterDiffData;
    MstDungeonStarEnum CurrentStarMission{}; // reached this time

    bool IsFirstClear() const;
    bool IsFirstCompleteClear() const; // with all stars
};

struct QuestElementResultData
{
    std::optional<QuestElementResultDungeonData> Dungeon;

    int64_t GetAddGoldNum() const;
    int64_t GetTotalRealAddBondPoint() const;
    List<Ref<ItemModel>> GetItemModels() const;
};

// What came of a quest, as the result screens show it.
struct QuestResultData
{
    int64_t QuestId = 0, WorldLayerId = 0;
    int64_t WorldLayerTotalBondPoint = 0; // afterwards
    List<int64_t> UsedStyleIds = List<int64_t>::Empty(); // in the order of the party
    List<int64_t> BattleBondupCharaIds = List<int64_t>::Empty();
    std::vector<QuestElementResultData> ElementResults;
    bool GameOver = false;
    bool IsDestinyBattle = false; // the one that was lost
    bool IsLvMaxKeywordComplete = false; // all the Question's words of the layer

    int64_t GetAddGoldNum() const;
    int64_t GetTotalRealAddBondPoint() const;
    List<Ref<ItemModel>> GetItemModels() const;
    const QuestElementResultDungeonData* GetElementResultDungeonData() const; // the first; none without one
};

} // namespace App
