#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/foes/DungeonEnemySpawn.hpp"
#include "dungeon/foes/EncountInfo.hpp"
#include "hub/battle/BattleConstants.hpp"
#include "hub/dungeon/DungeonRewards.hpp"

namespace App
{

// The last fight of the map's story.
struct DungeonBattleResultInfo
{
    int64_t EventBattleId = 0;
    DungeonBattleResultType ResultType{};
    bool Retry = false;
};

// How foes meet the player and call each other.
class FieldFoes : public virtual FieldBase
{
public:
    DungeonBattleResultInfo BattleResultInfo; // never forgotten on a run
    static constexpr float GetBattleFieldOffset() { return -100; } // metres below the map, where they fight

    Callback<void(EncountInfo)> OnEncountPlayer; // the run's
    void EncountPlayer(const EncountInfo& info) { OnEncountPlayer(info); }
    struct EncountParameter
    {
        BattleConstants::EncountType Type{};
        BattleConstants::EncountDirection Direction{};
    };
    EncountParameter GetEncountParameter(const EncountInfo& info) const;
    void CtrlSetEncountEnemyFlag(bool isOn);

    void ExecEnemyPop(const std::vector<int32_t>& enemySymbolIds, bool isCursed = false); // a chest has called them
    void ExecEnemySummon(DungeonEnemyActor* caller, const std::vector<DungeonEnemySpawn::EnemySummon>& summonEnemys);

    void StartLinkEnemy(DungeonEnemyActor* caller, int64_t speciesId, float distance, DungeonPlayerActor* player);
    void FinishLinkEnemy(DungeonEnemyActor* caller);
    int32_t GetCallEnemyNum(const DungeonEnemyActor* caller) const;
    int32_t GetLinkEnemyNum() const; // who chases the player
};

} // namespace App
