#pragma once
#include "battle/rules/attack/AttackData.hpp"
#include "battle/rules/BattleWorld.hpp"

namespace App
{

// What all that works on one attack knows of it.
class HitPart
{
public:
    static constexpr int64_t Full = 10'000; // the whole, as rates count

protected:
    HitPart(EntityStatus& target, AttackData& attack)
        : _target(target),
          _attack(attack),
          _attacker(attack.Input.Attacker),
          _world(BattleWorld::Current()),
          _isFromOtherSide(_attacker && _attacker->Group() != target.Group())
    {
    }

    EntityStatus& _target;
    AttackData& _attack;
    EntityStatus* const _attacker; // none for the world itself
    BattleWorld* const _world; // none outside a battle
    const bool _isFromOtherSide;
};

} // namespace App
