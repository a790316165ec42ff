#include "battle/attack/HitResolution.hpp"
#include "battle/attack/InvokeAbility.hpp"
#include "battle/BattleNews.hpp"
#include "battle/figures/CharacterActor.hpp"
#include "battle/world/BattleWorld.hpp"

namespace App
{

void CharacterActor::ExecAttackData(AttackData& attack)
{
    ResolveAttack(*Status.operator->(), attack);
    if (attack.Output.Dead)
        InvokeDie();
    if (!attack.IsDamage() && !attack.IsStatusChange())
        return;
    BattleNews::OnMark(Status.get(), BattleNews::Mark::Damage);
    if (IsIdleState() || IsTurnWaitState())
        _stateMachine.Next(State::Damage);
    else if (IsDamageState())
        _stateMachine.Restart();
}

void CharacterActor::InvokeDie()
{
    InvokeAbility(*Status.operator->(), MstAbilityTriggerEnum::Die);
    if (auto* world = BattleWorld::Current())
        world->InvokeEveryoneAbility(MstAbilityTriggerEnum::FriendDie, Status.get());
}

} // namespace App
