/*
 * Puts together the attacker's half of an AttackData, for skills, single elements, ailments and a
 * fighter's own death. The plain BuildAttackData sets attacker and accuracy, and the other
 * builders start from it and append parts to DamageDataList. Amounts travel in two ways: as an
 * override on a skill element, or directly in the fields of DamageData. Building an attack for a
 * skill also changes the attacker, as it can spend the barrier and raise elements that the
 * attacker keeps.
 */
#include "battle/rules/attack/BuildAttackData.hpp"

#include "art/models/ActorModelUtil.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"

namespace App
{

namespace
{

constexpr int64_t Always = 10'000;

// Whatever the barrier is worth to the skill; it is spent even when that is nothing.
int64_t SpendBarrier(EntityStatus& attacker, const List<SkillElementData>& elements)
{
    // The sum can't tell whether to spend, because a fitting element may have a rate of 0; hence
    // isFed. Rates of several such elements add up, 500 and 300 to 800, however many barrier
    // points there are. Without a point, or without such an element, the barrier stays as it is.
    int64_t boost = 0;
    bool isFed = false;
    if (attacker.GetBarrierPoint() >= 1)
        for (const SkillElementData& element : elements)
            if (element.Effect() == MstSkillEffectEnum::BoostByBarrier)
            {
                isFed = true;
                boost += element.RateValue();
            }
    if (isFed)
        attacker.ResetBarrierPoint();
    return boost;
}

DamageData DataOf(const OverrideValue& element)
{
    DamageData data;
    data.SkillElementData.emplace().OverrideValue = element;
    return data;
}

} // namespace

AttackData BuildAttackData(EntityStatus* attacker)
{
    // Without an attacker the accuracy is 0, so builders that accept none set AbsolutelyHit as
    // well.
    return {.Input = {.Attacker = attacker, .Accuracy = attacker ? attacker->GetAccuracy() : 0}};
}

AttackData BuildAttackData(
    EntityStatus& attacker, const MstSkillRecord& skill, int64_t motionDamageRate, bool isLastHit)
{
    AttackData attack = BuildAttackData(&attacker);
    const MstPlayerSkillSlotEnum slot = attacker.GetSkillSlotEnum(skill);
    attack.Input.MotionDamageRate = motionDamageRate;
    attack.Input.SkillSlotEnum = slot;
    attack.Input.SkillRecordId = skill.Id;
    attack.Input.IsOverDrive = skill.TriggerType == MstSkillTriggerTypeEnum::OverDrive;
    auto& datas = attack.Input.DamageDataList;
    // Goes in ahead of the skill's own elements, since parts work in the order of the list, and
    // just once per skill, with the last hit.
    if (IsMoveAttack(&skill) && isLastHit)
        datas.push_back(DataOf({.Effect = MstSkillEffectEnum::ForcedBlow, .TurnNum = 1, .LotteryAction = Always}));

    // A player's elements are those of its record: what a barrier adds stays on them.
    List<SkillElementData>* kept = attacker.FindSkillElements(skill);
    // The list needs a name of its own: the reference below points either to it or to the kept
    // one, and has to stay valid through the loop.
    List<SkillElementData> copies = kept ? List<SkillElementData>() : attacker.GetSkillElements(skill);
    List<SkillElementData>& elements = kept ? *kept : copies;
    // Has to come before the loop, so that the whole boost is known for the first element too,
    // wherever the one that feeds on the barrier stands.
    const int64_t barrierBoost = SpendBarrier(attacker, elements);
    for (SkillElementData& element : elements)
    {
        const auto row = element.GetSkillElementRecord();
        // Elements reserved for the last hit are passed over on earlier ones, and get nothing of
        // the boost then. An element without a record is not held back.
        if (!isLastHit && row && IsLastHitElement(*row))
            continue;
        // Must precede the copy into data, or this blow would lack the boost. On a kept list it
        // adds up: 500 now and 500 at a later use make 1000.
        element.AdditionalValue.RateValue += barrierBoost;
        DamageData& data = datas.emplace_back();
        data.SkillElementData = element;
        data.Turn = FieldOf(row, &MstSkillElementRecord::TurnNum);
        data.SkillSlotEnum = slot;
    }

    // Every valid ability of this kind adds a damage part of its own, with its own attribution and
    // rate, and does so on each hit, not just the last. No target is known yet, hence the nullptr.
    for (const auto& ability : attacker.GetAbilityElements())
        if (IsValid(*ability, &attacker, nullptr, true) && ability->Effect() == MstAbilityEffectEnum::AdditionalDamage)
            datas.push_back(DataOf({.Effect = MstSkillEffectEnum::Damage,
                .AttributionSetKeyId = ability->GetAbilityElementRecord()->AttributionSetKeyId,
                .RateValue = ability->RateValue()}));
    return attack;
}

AttackData BuildAttackDataElement(
    EntityStatus* attacker, const OverrideValue& element, int64_t turn, Ref<AbilityElementData> ability)
{
    AttackData attack = BuildAttackData(attacker);
    attack.Input.AbsolutelyHit = true;
    DamageData data = DataOf(element);
    // Overrides whatever chance the caller's element had: together with AbsolutelyHit, neither
    // accuracy nor the lottery is meant to stop it.
    data.SkillElementData->OverrideValue.LotteryAction = Always;
    data.Turn = turn;
    data.AbilityElementData = std::move(ability);
    attack.Input.DamageDataList.push_back(std::move(data));
    return attack;
}

AttackData BuildAttackDataCustom(EntityStatus* attacker, int64_t rateValue, int64_t attributionSetKeyId)
{
    return BuildAttackDataElement(attacker,
        {.Effect = MstSkillEffectEnum::Damage, .AttributionSetKeyId = attributionSetKeyId, .RateValue = rateValue});
}

AttackData BuildAttackDataPercentageDamage(EntityStatus* attacker, int64_t rateValue)
{
    // The rate sits in the element here, not in DamageData::PercentageDamage as for an ailment.
    return BuildAttackDataElement(attacker, {.Effect = MstSkillEffectEnum::PercentageDamage, .RateValue = rateValue});
}

AttackData BuildAttackDataHeal(EntityStatus* attacker, int64_t rateValue, int64_t addValue,
    MstCharaStatusTypeEnum targetParam, MstBattleExtraPointTypeEnum extraPointType)
{
    return BuildAttackDataElement(attacker,
        {.Effect = MstSkillEffectEnum::Heal,
            .TargetParam = targetParam,
            .ExtraPointType = extraPointType,
            .RateValue = rateValue,
            .AddValue = addValue});
}

AttackData BuildAttackDataStatusAilment(EntityStatus* attacker, const EntityStatus* target,
    MstStatusAilmentEnum ailment, int64_t addValue, int64_t breakValue, int32_t overwrite)
{
    constexpr int64_t MostOfWall = 100; // points that a wall's leader loses at once
    const auto row = GetRecord(Master().Get<MstStatusAilmentParamRecord>(), ailment);
    const bool isEnemy = target && target->Group() == ActorGroup::Enemy, isBoss = isEnemy && target->IsBoss();
    // Repeated ailments grow up to threefold. With 100 added to a rate of 400, overwrite 0 gives
    // 500, 1 gives 1000, and 2 or more 1500.
    int64_t rate = (addValue + GetRateValue(row, isBoss)) * std::min(overwrite + 1, 3);
    // Only enemies have a ceiling, a separate one for bosses. The inner max keeps it from falling
    // below 0, since std::clamp requires that the lower bound not exceed the upper; a ceiling of 0
    // leaves no damage.
    if (isEnemy)
        rate = std::clamp<int64_t>(rate, 0, std::max<int64_t>(GetMaxRateValue(row, isBoss), 0));

    AttackData attack = BuildAttackData(attacker);
    // The target doesn't turn on whoever brought the ailment, since this damage is no fresh blow;
    // for the same reason it leaves the chain alone further down.
    attack.Input.AbsolutelyHit = attack.Input.InvalidLastAttacker = true;
    attack.Input.BreakValue = breakValue;
    DamageData& data = attack.Input.DamageDataList.emplace_back();
    // Hundredths of a per cent: a rate of 1000 takes 10 per cent of the most hit points.
    data.PercentageDamage = FixedValueInt64::OfHundredths(rate);
    data.PercentageDamageMax = isEnemy && BattleWorld::CurrentSetting().IsWallDefenseBattle() ? MostOfWall : 0;
    data.InvalidOverDrivePoint = data.InvalidChainReset = true;
    data.InvalidAttributionEffect = data.InvalidReflection = true;
    return attack;
}

AttackData BuildAttackDataDeath(EntityStatus& self)
{
    AttackData attack = BuildAttackData(&self);
    attack.Input.AbsolutelyHit = attack.Input.InvalidBreakPoint = attack.Input.InvalidGuts = true;
    DamageData& data = attack.Input.DamageDataList.emplace_back();
    // The barrier is counted in, so that the amount covers both: 300 hit points behind 50 of
    // barrier make 350. InvalidGuts is there so that guts don't keep the fighter standing.
    data.FixedDamage = self.Hp() + self.GetBarrierPoint();
    data.InvalidOverDrivePoint = data.InvalidAttributionEffect = true;
    data.InvalidReflection = data.InvalidFlyText = true;
    return attack;
}

MstPlayerSkillSlotEnum GetSkillSlotEnum(const EntityStatus* attacker, const MstSkillRecord& skill)
{
    return attacker ? attacker->GetSkillSlotEnum(skill) : MstPlayerSkillSlotEnum::None;
}

bool IsMatchWeaponAttribute(const EntityStatus* attacker)
{
    // The cast gives null for an enemy as well as for no attacker, so both simply don't match.
    const auto* player = dynamic_cast<const PlayerEntityStatus*>(attacker);
    return player && ActorModelUtil::IsMatchWeaponAttribute(player->GetStyleId(), player->GetWeaponId());
}

} // namespace App
