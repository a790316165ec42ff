/*
 * Works out how strongly attributions act on somebody and turns that into weak, resistant or
 * neither. The rate for one attribution sums penetration, the body's own rate and status effects,
 * and is neutral at 0. The rate for a whole skill against an attacker is neutral at 10,000
 * instead, so the two kinds must not be compared with each other. Attributions for that second
 * kind come from the skill's first damage element, the attacker and the attacker's weapon.
 */
#include "battle/rules/attack/DamageChain.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"

#include <algorithm>

namespace App
{

namespace
{

Ref<const MstSkillElementRecord> FirstDamageElement(const MstSkillRecord& skill)
{
    for (const auto& element : GetSkillElements(&skill, Master()))
        if (IsDamageElement(*element))
            return element;
    return nullptr;
}

// Weakness wins where both are true.
int32_t Mark(bool isWeak, bool isResist) { return isWeak ? 1 : isResist ? -1 : 0; }

} // namespace

int64_t EntityStatus::GetStatusEffectValue(MstAttributionEnum attribution) const
{
    // Leaves before the Down bonus below, which therefore raises every attribution but None.
    if (attribution == MstAttributionEnum::None)
        return 0;
    int64_t rate = 0;
    for (const StatusEffectData& effect : GetStatusEffectDatas())
        if (effect.AttributionEnum == attribution)
            rate += effect.RateValue.Value;
    if (IsStatusAilment(MstStatusAilmentEnum::Down))
        rate += FieldOf(GetRecord(Master().Get<MstStatusAilmentParamRecord>(), MstStatusAilmentEnum::Down),
            &MstStatusAilmentParamRecord::RateValue);
    return rate;
}

int64_t EntityStatus::GetResistRate(MstAttributionEnum attribution, int64_t penetration) const
{
    // Above 0 is weak and below 0 is resistant: 500 penetration, -800 of the body and 100 from
    // effects make -200, still resistant.
    return penetration + GetCharaResistRate(attribution) + GetStatusEffectValue(attribution);
}

int64_t EntityStatus::GetResistRate(
    const List<MstAttributionEnum>& attributions, const Penetrations& penetrations) const
{
    int64_t rate = 0;
    for (const MstAttributionEnum attribution : attributions)
    {
        const auto penetration = penetrations.find(attribution);
        // Rates are summed, not averaged, and an attribution without penetration counts with 0 for
        // it: 2,000 and -500 give 1,500.
        rate += GetResistRate(attribution, penetration == penetrations.end() ? 0 : penetration->second);
    }
    return rate;
}

int64_t EntityStatus::GetResistRate(const MstSkillRecord& skill, const EntityStatus* attacker) const
{
    const auto element = attacker ? FirstDamageElement(skill) : nullptr;
    // Without an attacker or a damage element the answer is neutral, so neither IsWeak nor
    // IsResist holds for the skill.
    if (!element)
        return 10'000;
    auto attributions = GetAttributions(element, Master());
    attributions.push_back(attacker->GetAttribution());
    // The penetrations are the attacker's, while the resistances are those of this status.
    return App::GetResistRate(this, attributions, attacker->GetWeaponAttribution(), attacker->GetPenetrations());
}

EntityStatus::Penetrations EntityStatus::GetPenetrations() const
{
    Penetrations penetrations;
    for (const auto& element : GetAbilityElements())
        if (element->Effect() == MstAbilityEffectEnum::PenetrationAttribute)
            for (const MstAttributionEnum attribution : element->AttributionEnums())
                penetrations[attribution] += element->RateValue();
    return penetrations;
}

bool EntityStatus::IsWeak(MstAttributionEnum attribution) const { return GetResistRate(attribution, 0) > 0; }
bool EntityStatus::IsResist(MstAttributionEnum attribution) const { return GetResistRate(attribution, 0) < 0; }

bool EntityStatus::IsWeak(const MstSkillRecord& skill, const EntityStatus* attacker) const
{
    return GetResistRate(skill, attacker) > 10'000;
}

bool EntityStatus::IsResist(const MstSkillRecord& skill, const EntityStatus* attacker) const
{
    return GetResistRate(skill, attacker) < 10'000;
}

// Ranks the match from -3 to 3: one step for the skill, one for the attacker's attribution and one
// for the weapon's. A weak skill, a weak attacker and a resisted weapon make 1 + 1 - 1 = 1.
// Penetration is left out, as the tests by attribution pass 0 for it.
int32_t EntityStatus::GetWeakResistRank(const MstSkillRecord* skill, const EntityStatus* attacker) const
{
    const auto isAny = [this](const auto& attributions, auto&& test)
    { return std::ranges::any_of(attributions, [&](const auto attribution) { return (this->*test)(attribution); }); };
    // The written-out type picks the overload that takes an attribution; the bare name would be
    // ambiguous.
    bool (EntityStatus::* const weak)(MstAttributionEnum) const = &EntityStatus::IsWeak;
    bool (EntityStatus::* const resist)(MstAttributionEnum) const = &EntityStatus::IsResist;

    int32_t rank = 0;
    for (const auto& element : App::GetSkillElements(skill, Master()))
    {
        // The first damage element with a mark other than 0 decides; later ones are passed over,
        // so a skill of many elements still counts for one step.
        if (!IsDamageElement(*element) || rank != 0)
            continue;
        const auto attributions = GetAttributions(element, Master());
        rank = Mark(isAny(attributions, weak), isAny(attributions, resist));
    }
    if (attacker)
        for (const auto attribution : {attacker->GetAttribution(), attacker->GetWeaponAttribution()})
            rank += Mark(IsWeak(attribution), IsResist(attribution));
    return rank;
}

List<MstAttributionEnum> EntityStatus::GetWeakAttributionEnums() const
{
    List<MstAttributionEnum> weaknesses;
    // None is no real weakness and is skipped whatever its rate.
    for (const auto& row : Master().Get<MstAttributionParamRecord>())
        if (row.Attribution != MstAttributionEnum::None && IsWeak(row.Attribution))
            weaknesses.push_back(row.Attribution);
    return weaknesses;
}

bool EntityStatus::HasAttribution(MstAttributionEnum attribution) const
{
    // One's own attribution is enough; otherwise a single damage element among the skills must
    // contain it.
    if (attribution == GetAttribution())
        return true;
    const auto& master = Master();
    for (const auto& skill : GetSkillRecords())
        for (const auto& element : App::GetSkillElements(skill, master))
            if (IsDamageElement(*element) && IsContain(GetAttributionSetKeyId(element), master, attribution))
                return true;
    return false;
}

} // namespace App
