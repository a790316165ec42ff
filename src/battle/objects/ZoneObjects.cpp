/*
 * Lets patches of ground act on whoever stands on them, through the enter and exit calls of
 * ObjectActor. The status areas add a lasting effect on entry and take it back on exit, and the
 * object's own Status, named as Sender, ties the two together. The trap and the hurting ground
 * send attack data that has no attacker. The range of movement works the other way round: leaving
 * it brings the penalty and entering it lifts that.
 */
#include "battle/objects/ZoneObjects.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/status/ObjectEntityStatus.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BuffAreaObject)
HOVRA_COMPONENT(DebuffAreaObject)
HOVRA_COMPONENT(StatusAilmentObject)
HOVRA_COMPONENT(DamageAreaObject2)
HOVRA_COMPONENT(MoveRangeEffect)

namespace
{

constexpr int64_t ForEver = -1;

} // namespace

// ---- better or worse at something

void StatusAreaObject::Bind(SceneFields& fields)
{
    ObjectActor::Bind(fields);
    fields.BindOptional(NAMED(_statusType, _rateValue, _addValue));
}

// The effect has no end of its own, so OnExit has to remove it, and finds it by the same Sender. A
// rate of 500 per ten thousand goes in as 5.00.
StatusEffectData StatusAreaObject::MakeEffect() const
{
    return {.StatusType = _statusType,
        .RateValue = FixedValueInt64::OfHundredths(_rateValue),
        .AddValue = _addValue,
        .Turn = ForEver,
        .Sender = Status.get()};
}

void StatusAreaObject::OnExit(EntityActor& entity) { entity.Status->RemoveStatusEffectData(Status.get()); }

void BuffAreaObject::OnEnter(EntityActor& entity) { entity.Status->AddStatusEffectData(MakeEffect()); }

void DebuffAreaObject::OnEnter(EntityActor& entity)
{
    StatusEffectData effect = MakeEffect();
    // The scene gives the size of the loss as a positive rate; the subtraction from zero turns
    // 5.00 into -5.00.
    effect.RateValue = FixedValueInt64() - effect.RateValue;
    entity.Status->AddStatusEffectData(effect);
}

// ---- a trap

void StatusAilmentObject::Bind(SceneFields& fields)
{
    ObjectActor::Bind(fields);
    fields.BindOptional(NAMED(_statusAilmentEnum, _rateValue, _addValue));
}

void StatusAilmentObject::OnEnter(EntityActor& entity)
{
    if (entity.Status->IsObject())
        return;
    AttackData attack = BuildAttackDataElement(nullptr,
        {.Effect = MstSkillEffectEnum::StatusChange,
            .StatusAilment = _statusAilmentEnum,
            .RateValue = _rateValue,
            .AddValue = _addValue});
    entity.ExecAttackData(attack);
}

// ---- steps that hurt

void DamageAreaObject2::Bind(SceneFields& fields)
{
    ObjectActor::Bind(fields);
    fields.BindOptional(NAMED(_distance, _damage));
}

void DamageAreaObject2::OnStart()
{
    ObjectActor::OnStart();
    OnUpdate.Add({this, &DamageAreaObject2::UpdateSteps});
}

void DamageAreaObject2::OnEnter(EntityActor& entity)
{
    // Noted before the first blow, so that the next one is measured from the point of entry.
    _targetList.push_back({&entity, entity.GetPosition()});
    Hurt(entity);
}

void DamageAreaObject2::OnExit(EntityActor& entity)
{
    std::erase_if(_targetList, [&](const TargetData& target) { return target.TargetActor == &entity; });
}

// Measures the straight line from the last blow, not the path walked. With a distance of 3, being
// 2 metres away does nothing and 3.5 metres hurts once and starts afresh from there; circling
// nearby costs nothing.
void DamageAreaObject2::UpdateSteps()
{
    for (TargetData& target : _targetList)
        if (IsAlive(target.TargetActor) && (target.TargetActor->GetPosition() - target.InitialPos).Length() > _distance)
        {
            target.InitialPos = target.TargetActor->GetPosition();
            Hurt(*target.TargetActor);
        }
}

void DamageAreaObject2::Hurt(EntityActor& entity) const
{
    AttackData attack = BuildAttackData(nullptr);
    DamageData& damage = attack.Input.DamageDataList.emplace_back();
    damage.PercentageDamage = _damage;
    damage.InvalidChainReset = true;
    entity.ExecAttackData(attack);
}

// ---- the ground that one can reach in a turn

void MoveRangeEffect::OnAwake()
{
    ObjectActor::OnAwake();
    SetStatus(MakeRef<ObjectEntityStatus>()); // the world doesn't count it: nobody can do anything to it
    Status->Reset();
}

void MoveRangeEffect::OnEnter(EntityActor& entity) { entity.Status->RemoveStatusEffectData(Status.get()); }

void MoveRangeEffect::OnExit(EntityActor& entity)
{
    constexpr int64_t Worse = 20; // points of accuracy
    // Others may cross the edge without a penalty; only the one who acts aims worse.
    if (NormalBattleSystem::ActiveCharacter() != &entity)
        return;
    const StatusEffectData effect{
        .StatusType = MstCharaStatusTypeEnum::Accuracy, .AddValue = -Worse, .Turn = ForEver, .Sender = Status.get()};
    // The text flies up only if the status accepted the effect.
    if (entity.Status->AddStatusEffectData(effect))
        entity.AddFlyText({.Text = effect.GetDescriptionText(), .Type = FlyTextData::TextType::Debuff});
}

} // namespace App
