#pragma once
#include "dungeon/events/kinds/EventRT_Battle.hpp"
#include "dungeon/foes/EncountInfo.hpp"
#include "dungeon/run/RunBase.hpp"
#include "hub/battle/BattleBasicData.hpp"
#include "hub/battle/BattleResultData.hpp"
#include "hub/dungeon/DungeonRewards.hpp"

namespace App
{

// From the moment that a foe touches the crew until it walks on.
class RunBattles : public virtual RunBase
{
public:
    // ---- who fights: RunEncounters.cpp

    void EncountPlayer(EncountInfo info);
    std::vector<int32_t> GetLinkedEnemySymbols(int32_t encountSymbolNo, bool linkRelease);
    Routine UpdateKnockBack(Ref<EventRT_Battle> ev); // the foe that was struck first

    // ---- the fight

    void SetFieldDisplay(bool isShown); // all of it, while something else has the screen
    virtual Ref<BattleBasicData> CreateBattleBasicData(const EventRT_Battle& ev);
    Routine UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry) override;
    Routine UpdateBattleEndWait() override;

    void SetEventBattleResult(const DungeonBattleInfo& battleInfo, DungeonBattleResultType resultType, bool retry);
    bool ValidContinue() const;
    void UpdateContinueInfo();
    int64_t GetRemainBattleNum() const; // still open on the map
    FixedValueInt64 GetLastBattleHpAddBuff() const override { return _lastBattleHpAddBuff; }
    void SetBlackAlternativeDestroyNum(const std::vector<int32_t>& enemySymbolIds, const DungeonEnemyInfo& enemyInfo);
    void SetRareEnemyDestroyNum(const std::vector<int32_t>& enemySymbolIds);

private:
    void ShowPreemptiveAttack(const EncountInfo& info, DungeonEnemyActor* enemy);
    void HideEncountEffects();
    bool TakeEventEnemies(const EventRT_Battle& ev, BattleBasicData& basic, List<Ref<EnemyData>>& drawn) const;
    bool TakeSymbolEnemies(const EventRT_Battle& ev, BattleBasicData& basic, List<Ref<EnemyData>>& drawn);
    DungeonBattleResultType TakeBattleResult(const BattleResultData& result);

protected:
    Handle<SceneObject> _preemptiveAttackEffect3D;
    FixedValueInt64 _lastBattleHpAddBuff;
};

} // namespace App
