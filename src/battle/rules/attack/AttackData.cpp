/*
 * Answers what a blow needs to know about its attack: the boosts that apply against a target, and
 * what the parts of the attack amount to. The boost getters pass the parts' skill elements to free
 * functions of the same name, and some add the abilities' share on top. Although const, those that
 * ask abilities also announce them, so a second call can announce them again. The questions at the
 * end go through DamageDataList, and several read results that must have been filled in before.
 */
#include "battle/rules/attack/AttackData.hpp"

#include "battle/rules/status/AbilityElements.hpp"
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"
#include "records/master/ability.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Ability = MstAbilityEffectEnum;

// What the abilities of `owner` add; each one that does has worked.
Boost SumOfAbilities(EntityStatus* owner, const EntityStatus* other, Ability effect,
    MstCharaStatusTypeEnum targetParam = MstCharaStatusTypeEnum::None)
{
    Boost boost;
    if (!owner)
        return boost;
    for (const auto& element : GetValidAbility(*owner, other, effect))
    {
        // Stands before Announce, so that an ability for another parameter neither counts nor is
        // shown as having worked. With None as the wish, every parameter passes.
        if (targetParam != MstCharaStatusTypeEnum::None && element->TargetParam() != targetParam)
            continue;
        boost.RateValue += element->RateValue();
        boost.AddValue += element->AddValue();
        Announce(*element, owner);
    }
    return boost;
}

} // namespace

List<SkillElementData> AttackData::InputData::GetSkillElementDatas() const
{
    // Parts that carry a bare amount have no element and are left out; with no elements at all the
    // list is empty, not absent.
    auto elements = List<App::SkillElementData>::Empty();
    for (const DamageData& data : DamageDataList)
        if (data.SkillElementData)
            elements.push_back(*data.SkillElementData);
    return elements;
}

int64_t AttackData::InputData::GetDamageBoostValue(const EntityStatus& target) const
{
    // App:: is needed: inside the member the plain name would find the member itself and hide the
    // free function.
    return App::GetDamageBoostValue(GetSkillElementDatas(), Attacker, &target);
}

int64_t AttackData::InputData::GetCriticalBoostValue(const EntityStatus& target) const
{
    return App::GetCriticalBoostValue(GetSkillElementDatas(), Attacker, &target)
        + SumOfAbilities(Attacker, &target, Ability::CriticalBoost).AddValue;
}

int64_t AttackData::InputData::GetCriticalDamageBoostValue(const EntityStatus& target) const
{
    return App::GetCriticalDamageBoostValue(GetSkillElementDatas(), Attacker, &target)
        + SumOfAbilities(Attacker, &target, Ability::CriticalDamageBoost).AddValue;
}

int64_t AttackData::InputData::GetAccuracyBoostValue(const EntityStatus& target) const
{
    return App::GetAccuracyBoostValue(GetSkillElementDatas(), Attacker, &target)
        + SumOfAbilities(Attacker, &target, Ability::AccuracyBoost).AddValue;
}

int64_t AttackData::InputData::GetEvasionBoostValue(EntityStatus& target) const
{
    // The roles are swapped here: the target owns the abilities and the attacker is the other
    // side. Without an attacker none of them is asked or announced.
    return Attacker ? SumOfAbilities(&target, Attacker, Ability::EvasionBoost).AddValue : 0;
}

int64_t AttackData::InputData::GetTurnBoostValue(const EntityStatus& target) const
{
    return App::GetTurnBoostValue(GetSkillElementDatas(), Attacker, &target);
}

int64_t AttackData::InputData::GetDefenseReflectionValue(const EntityStatus& target) const
{
    // Takes the abilities' RateValue, where critical hits, accuracy and evasion take AddValue.
    return App::GetDefenseReflectionValue(GetSkillElementDatas(), Attacker, &target)
        + SumOfAbilities(Attacker, &target, Ability::DefenseReflection).RateValue;
}

Boost AttackData::InputData::GetHealBoostValue(const EntityStatus& target, MstCharaStatusTypeEnum targetParam) const
{
    Boost boost = App::GetHealBoostValue(GetSkillElementDatas(), Attacker, &target, targetParam);
    const Boost ofAbilities = SumOfAbilities(Attacker, &target, Ability::HealBoost, targetParam);
    return {boost.RateValue + ofAbilities.RateValue, boost.AddValue + ofAbilities.AddValue};
}

Boost AttackData::InputData::GetBuffBoostValue(const EntityStatus& target, MstCharaStatusTypeEnum targetParam) const
{
    return App::GetBuffBoostValue(GetSkillElementDatas(), Attacker, &target, targetParam);
}

Boost AttackData::InputData::GetDebuffBoostValue(const EntityStatus& target, MstCharaStatusTypeEnum targetParam) const
{
    return App::GetDebuffBoostValue(GetSkillElementDatas(), Attacker, &target, targetParam);
}

bool AttackData::IsCritical() const { return std::ranges::any_of(Input.DamageDataList, &DamageData::IsCritical); }

bool AttackData::IsWeak() const
{
    // Critical as a hit type means a weakness; a critical hit is the separate flag that IsCritical
    // reads.
    return std::ranges::any_of(Input.DamageDataList,
        [](const DamageData& data) { return data.HitTypeEnum == MstBattleHitTypeEnum::Critical; });
}

bool AttackData::IsGuard() const
{
    // all_of is true for an empty list, so an attack without parts has to be ruled out first.
    return !Input.DamageDataList.empty() && std::ranges::all_of(Input.DamageDataList, &DamageData::IsGuard);
}

bool AttackData::IsDamage() const
{
    return !Output.IsMiss
        && std::ranges::any_of(Input.DamageDataList,
            [](const DamageData& data)
            {
                return data.FixedDamage >= 1 || data.PercentageDamage > FixedValueInt64()
                    || data.Effect() == MstSkillEffectEnum::Damage
                    || data.Effect() == MstSkillEffectEnum::PercentageDamage;
            });
}

bool AttackData::IsStatusChange() const
{
    using enum MstStatusAilmentEnum;
    // Ailments that help whoever has them; a new helpful one must be added here, or it counts as a
    // change for the worse.
    constexpr MstStatusAilmentEnum Good[] = {
        Regenerate, Invincible, IgnoreDef, ShieldDamage, EffectGuard, DoubleOverDrive};
    return std::ranges::any_of(Input.DamageDataList,
        [&](const DamageData& data)
        {
            return data.Effect() == MstSkillEffectEnum::StatusChange
                && std::ranges::find(Good, data.SkillElementData->StatusAilment()) == std::end(Good);
        });
}

int64_t AttackData::GetDamageResult() const
{
    int64_t sum = 0;
    // The sum goes back to whole points after every part, so fractions don't pile up: 10.6 and 5.7
    // give 10, then 15, not 16.
    for (const DamageData& data : Input.DamageDataList)
        sum = int64_t(FixedValueInt64(sum) + data.DamageResult);
    return sum;
}

} // namespace App
