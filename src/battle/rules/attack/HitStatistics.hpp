#pragma once
#include "battle/rules/attack/HitPart.hpp"
#include "hub/battle/BattleTotalizingData.hpp"

namespace App
{

// What the report of the battle will say of one attack, with the names of both.
class HitStatistics final : HitPart
{
public:
    HitStatistics(EntityStatus& target, AttackData& attack);

    void CountEvasion();
    void CountGuard();
    void CountAilment(MstStatusAilmentEnum ailment, bool isSuccess);
    void CountDamage(const DamageData& data, int64_t damage, int64_t realDamage); // real is what it had left to lose
    void CountBreak();
    void CountFall();

private:
    BattleTotalizingData* const _totals; // none outside a battle
    PlayerEntityStatus* const _player; // who was hit
    EnemyEntityStatus* const _enemy;
    PlayerEntityStatus* const _attackingPlayer;
    EnemyEntityStatus* const _attackingEnemy;
};

} // namespace App
