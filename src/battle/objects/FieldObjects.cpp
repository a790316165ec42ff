/*
 * Gives the objects on the field their behaviour when walked on or hit. A battle point is taken on
 * entry; the provider scatters such points through BattleObjectManager at each hit until it
 * breaks; the bomb flies off once and then bursts. A link object has no fate of its own and passes
 * attacks on to its owner. Flying and breaking run as routines, so WhenAttacked() returns before
 * they are over.
 */
#include "battle/objects/FieldObjects.hpp"

#include "art/models/ActorModelUtil.hpp"
#include "battle/objects/BattleObjectManager.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "battle/world/BattleCore.hpp"

namespace App
{

HOVRA_COMPONENT(BpObject)
HOVRA_COMPONENT(BpProviderObject)
HOVRA_COMPONENT(BlowBombObject)
HOVRA_COMPONENT(LinkObject)

// ---- a battle point

void BpObject::OnEnter(EntityActor& entity)
{
    // Others walk over the point and leave it lying.
    if (entity.Group != ActorGroup::Player)
        return;
    entity.Status->AddBp(1, EntityStatus::BpState::Ability);
    Kill();
}

// ---- what gives them, and a bomb

void BreakableObject::OnStart()
{
    ObjectActor::OnStart();
    TakeModel(GetSceneObject());
}

void BpProviderObject::WhenAttacked(AttackData&)
{
    // After the last hit the object stays for a while in Break(), and hits in that time must not
    // give more points.
    if (IsNullOrDead(this))
        return;
    AddFlyText({.Value = 1, .HitTypeEnum = MstBattleHitTypeEnum::Normal});
    Status->AddDamage(1);
    if (const auto manager = BattleObjectManager::Instance())
        manager->CreateBpObjects(*this, {0.5, 0.45, 0.05});
    // It was alive above, so being dead here means that this hit broke it, and Break() starts
    // once.
    if (IsNullOrDead(this))
        Run(Break());
}

Routine BpProviderObject::Break()
{
    constexpr float LightSeconds = 2;
    LeaveBehind(PlayStatusVfx(MstBattleCharaStatusTypeEnum::Death, MstStatusAilmentEnum::None));
    ActorModelUtil::SetRendererEnable(GetSceneObject(), false);
    // Dead at once but killed after the wait, so the object outlasts its light.
    Die();
    co_yield Seconds(LightSeconds);
    Kill();
}

void BlowBombObject::Bind(SceneFields& fields)
{
    ObjectActor::Bind(fields);
    fields.BindOptional(NAMED(_damage, _blastRadius));
}

void BlowBombObject::WhenAttacked(AttackData& attack)
{
    constexpr float Metres = 5;
    // The first hit alone counts. A second would start another flight and another burst.
    if (std::exchange(_isHit, true))
        return;
    const EntityActor* attacker = attack.Input.Attacker ? attack.Input.Attacker->EntityActor() : nullptr;
    // Flies straight away from the attacker for 5 metres. Without an attacker's actor the way is
    // zero, as there is no direction to take.
    Run(Fly(attacker ? (GetPosition() - attacker->GetPosition()).Normalized() * Metres : Vector3()));
}

Routine BlowBombObject::Fly(Vector3 way)
{
    constexpr float JumpSeconds = 0.2f, JumpHeight = 1;
    const auto core = BattleCore::Instance();
    // The core may move the goal to a place it allows. Its X and Z are used, while the height
    // stays that of the start.
    const Vector3 from = GetTransform()->Position(), goal = core->GetEnablePosition(GetPosition() + way);
    const Vector3 to(goal.X, from.Y, goal.Z);
    // When the battle is not being shown the flight is skipped, and the bomb goes straight to its
    // goal.
    for (float time = 0; core->IsSeen() && time < JumpSeconds; time += Time->DeltaTime)
    {
        const float share = time / JumpSeconds;
        // The arc is 0 at both ends and highest halfway: a share of 0.5 gives 4 * 1 * 0.5 * 0.5 =
        // 1, and 0.25 gives 0.75.
        GetTransform()->SetPosition(Lerp(from, to, share) + Up * (4 * JumpHeight * share * (1 - share)));
        co_yield Frame();
    }
    // The loop stops without setting a share of 1, so the exact goal is set here before the blast
    // is measured from it.
    GetTransform()->SetPosition(to);
    Burst();
}

void BlowBombObject::Burst()
{
    const auto core = BattleCore::Instance();
    // A copy, since the attacks may change the core's list.
    for (const auto& entity : std::vector(core->Entities()))
    {
        // Sides are not asked about, so friend and foe are hit alike. Whoever stands exactly at
        // the radius is spared.
        if (entity == this || !IsAlive(entity) || (entity->GetPosition() - GetPosition()).Length() >= _blastRadius)
            continue;
        AttackData attack = BuildAttackData(nullptr);
        attack.Input.DamageDataList.emplace_back().PercentageDamage = _damage;
        entity->ExecAttackData(attack);
    }
    // The effect must leave the bomb before Kill(), so that it can play on.
    LeaveBehind(core->CreateCommonVfx(MstBattleCommonVfxTypeEnum::LockOn, GetSceneObject()));
    Kill();
}

// ---- a part of a foe

void LinkObject::SetOwner(CharacterActor* owner) { _owner = owner; }

void LinkObject::OnStart()
{
    ObjectActor::OnStart();
    TakeModel(GetSceneObject());
}

bool LinkObject::IsValidTarget(const CombatantView& attacker, MstSkillTargetEnum target) const
{
    if (!_owner)
        return false;
    const CombatantView* owner = _owner->Status.get();
    // Sides are judged by the owner and not by the part: a player's attack on the other side may
    // aim at a part of a foe.
    switch (target)
    {
    case MstSkillTargetEnum::All: return true;
    case MstSkillTargetEnum::Self: return &attacker == owner;
    case MstSkillTargetEnum::OwnSide:
    case MstSkillTargetEnum::OwnSideExcludeSelf: return attacker.Group() == owner->Group();
    case MstSkillTargetEnum::OtherSide: return attacker.Group() != owner->Group();
    default: return false;
    }
}

void LinkObject::WhenAttacked(AttackData& attack)
{
    // The owner takes the very same attack, and the part's own status is left alone.
    if (_owner)
        _owner->ExecAttackData(attack);
}

} // namespace App
