#pragma once
#include "battle/rules/attack/AttackData.hpp"
#include "battle/rules/BattleClock.hpp"
#include "battle/rules/order/TurnOrder.hpp"
#include "data/queries/BattleView.hpp"
#include "hub/battle/BattleBasicData.hpp"
#include "hub/battle/BattleResultData.hpp"

#include <deque>

namespace App
{

class EnemyEntityStatus;
class PlayerEntityStatus;

// A fight as its rules see it: who takes part, whose turn it is, how long the chain is. It needs no scene; that of a
// battle has a BattleCore, which is one of these with figures, cameras and windows.
class BattleWorld : public BattleView
{
public:
    template <class T>
    using All = std::vector<Ref<T>>;
    using Fighters = std::vector<EntityStatus*>; // for a moment: nobody keeps them

    static constexpr int32_t EnemyMax = 10; // alive at once

    BattleWorld(); // from here on the current one
    BattleWorld(const BattleWorld&) = delete;
    ~BattleWorld() override;
    static BattleWorld* Current() { return _current; } // none outside a battle
    static const BattleBasicData& CurrentSetting(); // where every rule holds outside a battle

    Ref<BattleBasicData> Setting = MakeRef<BattleBasicData>();
    Ref<BattleResultData> Result = MakeRef<BattleResultData>();
    int64_t BreakIgnoreDef = 8'000; // share of the defence that somebody broken lacks, per ten thousand
    bool IsPlayBattle = false; // it has begun
    bool HasLastWords = false; // whoever falls now may still act

    // ---- who takes part, in the order in which they came; the fallen stay

    void Add(const Ref<PlayerEntityStatus>& player); // whoever comes back takes the place of what was left of them
    void Add(const Ref<EnemyEntityStatus>& enemy); // the first one leads
    void Add(const Ref<EntityStatus>& object);
    void Remove(const EntityStatus* object);
    const All<PlayerEntityStatus>& Players() const { return _players; }
    const All<EnemyEntityStatus>& Enemys() const { return _enemys; }

    Fighters GetAllEntityActors() const; // also the fallen
    Fighters GetAllEntityByGroup(ActorGroup group) const; // the living; Max for everybody, also the fallen
    Fighters GetCharacterActors() const; // the living, players first
    int32_t GetEntityNumByGroup(ActorGroup group) const override;
    int32_t GetEnemyNum() const;
    bool IsVacantEnemy(int32_t count) const { return GetEnemyNum() + count <= EnemyMax; }
    bool IsAlive(const EnemySetData::EnemyData& enemy) const;
    EnemyEntityStatus* GetBossEnemy() const; // the first one alive
    bool IsExistBoss() const; // also one that is still to come
    PlayerEntityStatus* GetLeaderPlayerActor() const; // who stands first in the party
    PlayerEntityStatus* GetPlayerActor(int64_t styleId) const; // the first one when nobody wears it
    PlayerEntityStatus* GetPlayerActor(const ClientPartyUnitData* unit) const; // alive

    // ---- turns, and what cuts in

    TurnOrder Order;
    std::deque<InterruptSkillData> InterruptSkills;
    void AddInterruptSkill(const InterruptSkillData& skill); // each only once
    List<Ref<BattleActionLog>> ActionLogs; // of the action under way; absent between two
    Time ActionStart; // the server's
    void AddBattleActionLog(const EntityStatus& attacker, const EntityStatus& target, int64_t skillId, int64_t damage);
    std::vector<Handle<EnemyEntityStatus>> ChangedEnemies; // who does something else from now on

    // ---- the leader, phases, victory

    EnemyEntityStatus* LeaderEnemy() const { return _leaderEnemy; }
    void InitLeaderEnemy(); // once the first enemies stand
    bool IsDeadLeaderEnemy() const;
    bool IsSeasonChallengeBoss(const EntityStatus* status) const;
    bool IsVictoryConditions() const;
    int64_t GetPhaseNo() const override { return _phaseNo; }
    void SetPhaseNo(int32_t phaseNo) { _phaseNo = phaseNo; }
    void NextPhase() { SetPhaseNo(_phaseNo + 1); }
    int64_t GetCurrentScore() const { return Result->BattleTotalizingData.GetAllDamageSum(false); }

    // ---- the chain: every blow of the player's side makes it longer, and the others stronger

    int64_t ChainCounter() const override { return _chainCounter; }
    void SetChainCount(int32_t count, const PlayerEntityStatus* player = nullptr);
    void AddChainCount(int32_t add, const PlayerEntityStatus* player = nullptr)
    {
        SetChainCount(_chainCounter + add, player);
    }
    void ResetChainCount(); // a blow against the player's side ends it
    float ChainTimeRate = 1, EnableChainTime = 0; // share and seconds that are left of it: no rule here takes any

    // ---- everything else

    BattleClock Clock;
    int64_t HitSignCount() const override { return _hitSignCount; } // who stands where the blow will fall
    int32_t GetRandomRange(int32_t min, int32_t max) override;
    int64_t GetSpeed(const EntityStatus& status) const; // among everybody here
    static int32_t GetSystemParam(MstBattleSystemTypeEnum type); // as it was when the battle first asked
    // Everybody whom the trigger concerns: the friends of `status`, or all.
    void InvokeEveryoneAbility(MstAbilityTriggerEnum trigger, EntityStatus* status = nullptr);
    // Damage by the world itself: points, and a share of the most hit points, per ten thousand.
    void AddDamageAll(int64_t damageValue, int32_t damageRate, ActorGroup group);
    void AllKillBySummoner(const EntityStatus* summoner);
    EntityStatus* IsCover(const EntityStatus* attacker, EntityStatus* target) const; // who stands in; none without
    void ApplyResult(); // how the members are, and what the mode asks for

protected:
    int32_t _hitSignCount = 0;

private:
    static inline BattleWorld* _current = nullptr;

    All<PlayerEntityStatus> _players;
    All<EnemyEntityStatus> _enemys;
    All<EntityStatus> _objects;
    std::map<MstBattleSystemTypeEnum, int32_t> _systemParams;
    Handle<EnemyEntityStatus> _leaderEnemy;
    int64_t _initialLeaderEnemyHp = 0;
    int32_t _phaseNo = 0, _chainCounter = 0;
};

} // namespace App
