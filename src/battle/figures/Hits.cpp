#include "battle/attack/HitResolution.hpp"
#include "battle/attack/InvokeAbility.hpp"
#include "battle/BattleNews.hpp"
#include "battle/figures/CharacterActor.hpp"
#include "battle/world/BattleCore.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"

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

void CharacterActor::ShowHit(const DamageData& damage, const AttackData& attack)
{
    const auto core = BattleCore::Instance();
    if (!core || !_model.IsSeen() || damage.Invalid)
        return;
    auto element = MstAttributionEnum::None;
    if (damage.SkillElementData && !damage.InvalidAttributionEffect)
        for (const auto attribution : damage.SkillElementData->GetAttributions())
            if (IsElementalAttribution(attribution))
                element = attribution;
    const EntityStatus* attacker = attack.Input.Attacker;
    core->PlayHitVfx(damage.IsGuard ? MstBattleHitTypeEnum::Defend : damage.HitTypeEnum, element, this,
        attacker ? attacker->EntityActor() : nullptr);
}

SceneObject* CharacterActor::PlayStatusVfx(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment)
{
    const auto core = BattleCore::Instance();
    return core && _model.IsSeen() ? core->PlayCharaStatusVfx(type, ailment, Status->GetVfxSizeEnum(), this) : nullptr;
}

void CharacterActor::InvokeDie()
{
    InvokeAbility(*Status.operator->(), MstAbilityTriggerEnum::Die);
    if (auto* world = BattleWorld::Current())
        world->InvokeEveryoneAbility(MstAbilityTriggerEnum::FriendDie, Status.get());
}

} // namespace App
