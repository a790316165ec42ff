/*
 * Books the outcomes of one attack in the totals of the battle's result, under the member or the
 * enemy id of the fighter concerned. The constructor sorts both sides into player or enemy once; a
 * cast that doesn't fit leaves null, and the methods choose by that. Outside a battle there are no
 * totals, and nothing is booked.
 */
#include "battle/rules/attack/HitStatistics.hpp"

#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"

namespace App
{

HitStatistics::HitStatistics(EntityStatus& target, AttackData& attack)
    : HitPart(target, attack),
      _totals(_world ? &_world->Result->BattleTotalizingData : nullptr),
      _player(dynamic_cast<PlayerEntityStatus*>(&target)),
      _enemy(dynamic_cast<EnemyEntityStatus*>(&target)),
      _attackingPlayer(dynamic_cast<PlayerEntityStatus*>(_attacker)),
      _attackingEnemy(dynamic_cast<EnemyEntityStatus*>(_attacker))
{
}

void HitStatistics::CountEvasion()
{
    if (_totals && _player)
        _totals->AddEvasionCountPlayer(_player->Member());
    else if (_totals && _enemy)
        _totals->AddEvasionCountEnemy(_enemy->GetEnemyId());
}

void HitStatistics::CountGuard()
{
    if (_totals && _player)
        _totals->AddGuardCountPlayer(_player->Member());
    else if (_totals && _enemy)
        _totals->AddGuardCountEnemy(_enemy->GetEnemyId());
}

// What lands is booked on whoever brought it, what doesn't on whoever withstood it.
void HitStatistics::CountAilment(MstStatusAilmentEnum ailment, bool isSuccess)
{
    const auto* player = isSuccess ? _attackingPlayer : _player;
    const auto* enemy = isSuccess ? _attackingEnemy : _enemy;
    if (_totals && player)
        _totals->AddStatusAilmentPlayer(player->Member(), ailment, isSuccess);
    else if (_totals && enemy)
        _totals->AddStatusAilmentEnemy(enemy->GetEnemyId(), ailment, isSuccess);
}

void HitStatistics::CountDamage(const DamageData& data, int64_t damage, int64_t realDamage)
{
    if (!_totals)
        return;
    using Type = BattleTotalizingData::DamageType;
    // Guard comes before critical: a critical hit that was guarded is booked as Guard.
    const Type type = data.IsGuard ? Type::Guard : data.IsCritical ? Type::Critical : Type::Normal;
    // Also the case when there is no attacker. Such damage is booked only if it hit an enemy,
    // under World and without a skill slot; a player's is left out altogether.
    if (!_isFromOtherSide)
    {
        if (_enemy)
            _totals->AddDamagePlayer(
                BattleTotalizingData::World, MstPlayerSkillSlotEnum::None, damage, realDamage, type);
        return;
    }
    const auto& input = _attack.Input;
    if (_attackingPlayer)
        _totals->AddDamagePlayer(_attackingPlayer->Member(), input.SkillSlotEnum, damage, realDamage, type);
    else if (_attackingEnemy)
        _totals->AddDamageEnemy(_attackingEnemy->GetEnemyId(), input.SkillRecordId, damage, realDamage, type);
    if (_player)
        _totals->AddDamaged(_player->Member(), damage);
}

void HitStatistics::CountBreak()
{
    if (_totals && _enemy && _attackingPlayer)
        _totals->AddBreakCount(_attackingPlayer->Member());
}

void HitStatistics::CountFall()
{
    // With no player behind it, the defeat goes to an empty Member, so the enemy's fall still
    // counts. A player's fall isn't booked here.
    if (_totals && _enemy)
        _totals->AddDefeatCount(
            _attackingPlayer ? _attackingPlayer->Member() : BattleTotalizingData::Member(), _enemy->GetEnemyId());
}

} // namespace App
