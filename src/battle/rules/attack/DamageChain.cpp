/*
 * Turns one blow's attack and defence into a damage value and the list of its attributions.
 * CalcDamageData passes a value from step to step: base, critical, skill rate, levels, resistance,
 * abilities of the attacker, abilities of the target, weapon bonus. On the way the steps mark the
 * DamageData and use up and announce the ability elements that took part, so running the chain
 * just to look at a number has side effects. Rates for chains, king signs, overdrive points and
 * speeds stand apart from it, for callers to apply themselves.
 */
#include "battle/rules/attack/DamageChain.hpp"

#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

namespace
{

using Ability = MstAbilityEffectEnum;

// The two ability steps pass each element that changes their result through here. Penetration of
// defence does not, because CalcBasicDamage can use an element without announcing it.
void Work(AbilityElementData& element, EntityStatus& owner)
{
    Use(element, &owner);
    Announce(element, &owner);
}

// Reads the first row of the table and no other. The field is in hundredths, so 150 becomes 1.5;
// an empty table gives 1, which leaves the divided value as it is.
float CoefficientOf(int64_t MstBattleDamageCoefRecord::* field)
{
    const auto table = Master().Get<MstBattleDamageCoefRecord>();
    const float coefficient = table.Count() == 0 ? 1 : FixedValueInt64::OfHundredths(table.begin()->*field).ToSingle();
    return coefficient > 0 ? coefficient : 1; // nobody is hit by infinity
}

// Damage without a skill element has no attributions of its own. The list is a fresh one, so
// callers may append the attacker's attribution to it.
List<MstAttributionEnum> AttributionsOf(const DamageData& data)
{
    return data.SkillElementData ? data.SkillElementData->GetAttributions() : List<MstAttributionEnum>();
}

// None for a missing attacker makes GetResistRate skip its comparison of weapon and target.
MstAttributionEnum WeaponOf(const EntityStatus* attacker)
{
    return attacker ? attacker->GetWeaponAttribution() : MstAttributionEnum::None;
}

MstPlayerSkillSlotEnum SlotOf(Ability boost)
{
    switch (boost)
    {
    case Ability::SkillBoost1: return MstPlayerSkillSlotEnum::Slot1;
    case Ability::SkillBoost2: return MstPlayerSkillSlotEnum::Slot2;
    case Ability::SkillBoost3: return MstPlayerSkillSlotEnum::Slot3;
    default: return MstPlayerSkillSlotEnum::None;
    }
}

// Whether an attacker's ability raises this blow.
bool IsRaisedBy(const AbilityElementData& element, EntityStatus& attacker, EntityStatus& target, const DamageData& data)
{
    const auto& master = Master();
    switch (element.Effect())
    {
    // Looks at the attribution set of the skill element alone. The attacker's own attribution,
    // which the resistance step does count, plays no part here.
    case Ability::DamageByAttribute:
    {
        const auto key = data.SkillElementData
            ? master.Get<MstAttributionSetKeyRecord>().Get(data.SkillElementData->AttributionSetKeyId())
            : nullptr;
        // Without a skill element, or with a set id that has no row, the ability doesn't raise the
        // blow.
        return key && IsContain(key, master, element.AttributionEnums());
    }
    // The attacker is the owner of the condition and the target its counterpart; CalcAbilityDamage
    // asks the other way round.
    case Ability::DamageByCondition: return IsValid(element, &attacker, &target, true);
    case Ability::DamageByBehind: return target.IsDirection(attacker, MstBattleDirectionEnum::Back);
    case Ability::SkillBoost1:
    case Ability::SkillBoost2:
    case Ability::SkillBoost3: return data.SkillSlotEnum == SlotOf(element.Effect());
    default: return false;
    }
}

} // namespace

std::pair<List<MstAttributionEnum>, FixedValueInt64> CalcDamageData(EntityStatus& target, EntityStatus* attacker,
    DamageData& data, int64_t ignoreDefRate, int64_t boostValue, int64_t criticalValue, int64_t criticalDamageValue)
{
    // Other effects leave before anything is drawn, used or noted in the data.
    if (data.Effect() != MstSkillEffectEnum::Damage)
        return {{MstAttributionEnum::None}, 10'000};

    // Each step is floored on its own. Defence can outweigh attack and summed rates can fall below
    // 0, and two negative factors in a row would otherwise multiply into real damage.
    const auto atLeast0 = [](FixedValueInt64 value) { return std::max(value, FixedValueInt64()); };
    FixedValueInt64 value = atLeast0(CalcBasicDamage(&target, attacker, ignoreDefRate));
    value = atLeast0(CalcCriticalDamage(value, attacker, data, criticalValue, criticalDamageValue));
    // The boost is added to the skill's rate and not multiplied with it: a skill of 15'000 with a
    // boost of 2'000 hits for 1.7 times the value. SkillElementData must be set by now.
    value = atLeast0(CalcRate(value, boostValue + data.SkillElementData->RateValue()));
    if (!BattleWorld::CurrentSetting().InvalidLevelCorrect)
        value = atLeast0(CalcLvCorrectDamage(value, target, attacker));
    value = atLeast0(CalcResistDamage(value, attacker, target, data));
    value = atLeast0(CalcAttackerAbilityDamage(value, target, attacker, data));
    value = atLeast0(CalcAbilityDamage(value, target, attacker));
    value = atLeast0(CalcWeaponPlaceBonusDamage(value, attacker));

    // The attacker's attribution comes first, then those of the skill. Without an attacker the
    // list stays at None, whatever the skill has.
    List<MstAttributionEnum> attributions{attacker ? attacker->GetAttribution() : MstAttributionEnum::None};
    if (attacker)
        for (const MstAttributionEnum attribution : AttributionsOf(data))
            attributions.push_back(attribution);
    data.HitTypeEnum = GetDamageEffect(target, attributions, attacker);
    // A blow that gets this far does at least 1, even against overwhelming defence. Guards and
    // barriers come later, in HitEffects, and may still bring it lower.
    return {attributions, int64_t(value) < 1 ? FixedValueInt64(1) : value};
}

FixedValueInt64 CalcBasicDamage(EntityStatus* target, EntityStatus* attacker, int64_t ignoreDefRate)
{
    if (!target || !attacker)
        return {};
    // A broken target loses part of its defence, on top of what the caller asked to ignore. The
    // amount belongs to the running battle, so without one nothing is added.
    if (target->IsBreak() && BattleWorld::Current())
        ignoreDefRate += BattleWorld::Current()->BreakIgnoreDef;
    for (const auto& element : attacker->GetAbilityElements())
    {
        const auto row = element->GetAbilityElementRecord();
        if (!row || row->Effect != Ability::PenetrationDefense || !IsValid(*element, attacker, target, true))
            continue;
        // A valid element is used whatever parameter it names, but only one for Defense adds to
        // the ignored share and is announced.
        Use(*element, attacker);
        if (row->TargetParam == MstCharaStatusTypeEnum::Defense)
        {
            ignoreDefRate += row->RateValue;
            Announce(*element, attacker);
        }
    }
    return CalcBasicDamage(attacker->GetAtk(), target->GetDef(), ignoreDefRate);
}

// Subtracts the scaled defence from the scaled attack and multiplies by luck. With both
// coefficients at 1, attack 1000, defence 400 and 2'500 ignored, 300 of the defence count, and a
// luck of 0.8 makes 560. The result can be negative; CalcDamageData floors it.
FixedValueInt64 CalcBasicDamage(int64_t atk, int64_t def, int64_t ignoreDefRate)
{
    // Luck is otherwise drawn between about 0.9 and 1.1, so a battle without random damage hits
    // lower than the worst draw.
    constexpr float FixedRandomRate = 0.8f;
    const float luck = BattleWorld::CurrentSetting().InvalidRandomDamage
        ? FixedRandomRate
        : (FixedValueInt64::OfHundredths(LotteryUtil::NextInt(9'000, 11'000)) / 100).ToSingle();
    // The clamp keeps ignored defence between nothing and all of it: a rate above 10'000 can't
    // turn defence into extra damage. Multiplying before dividing keeps the integer share exact to
    // the last whole point.
    const int64_t counted = def * std::clamp<int64_t>(10'000 - ignoreDefRate, 0, 10'000) / 10'000;
    const float attack = float(atk) / CoefficientOf(&MstBattleDamageCoefRecord::CoefAtk);
    return (attack - float(counted) / CoefficientOf(&MstBattleDamageCoefRecord::CoefDef)) * luck;
}

FixedValueInt64 CalcCriticalDamage(FixedValueInt64 value, const EntityStatus* attacker, DamageData& data,
    int64_t criticalValue, int64_t criticalDamageValue)
{
    // The order matters for the random sequence: with criticals switched off, or without an
    // attacker, no number is drawn at all.
    if (BattleWorld::CurrentSetting().InvalidCritical || !attacker
        || LotteryUtil::NextInt(0, 10'000) >= criticalValue + attacker->CriticalRate())
        return value;
    data.IsCritical = true;
    // The sum is the whole rate and not an extra on top of 10'000, so 15'000 in total means 1.5
    // times the value.
    return CalcRate(value, criticalDamageValue + attacker->GetCriticalDamage());
}

// Works on the raw hundredths: 560.00 is stored as 56'000, times 15'000 and divided by 10'000
// gives 84'000, which is 840.00. A product too big for 64 bits ends at DamageMax instead of
// wrapping round.
FixedValueInt64 CalcRate(FixedValueInt64 value, int64_t rate)
{
    int64_t product = 0;
    return __builtin_mul_overflow(value.Value, rate, &product) ? FixedValueInt64(DamageMax)
                                                               : FixedValueInt64::OfHundredths(product / 100 / 100);
}

FixedValueInt64 CalcLvCorrectDamage(FixedValueInt64 value, const EntityStatus& target, const EntityStatus* attacker)
{
    if (!attacker)
        return value;
    // Counts how far the player's side is ahead, whoever strikes: a player of level 30 and an
    // enemy of level 25 give 5 in both directions. Without a player on either side it stays 0.
    int64_t difference = 0;
    if (target.Group() == ActorGroup::Player)
        difference = target.Level() - attacker->Level();
    else if (attacker->Group() == ActorGroup::Player)
        difference = attacker->Level() - target.Level();
    return CalcRate(value, GetLvCorrectRate(difference, attacker->Group()));
}

// One table has two columns: the rate that players deal, and the rate that they suffer from
// anybody else.
int64_t GetLvCorrectRate(int64_t levelDifference, ActorGroup attacker)
{
    const auto table = Master().Get<MstBattleLvDamageRecord>();
    return attacker == ActorGroup::Player ? GetGiveRate(table, levelDifference) : GetSufferRate(table, levelDifference);
}

FixedValueInt64 CalcResistDamage(
    FixedValueInt64 value, const EntityStatus* attacker, const EntityStatus& target, const DamageData& data)
{
    auto attributions = AttributionsOf(data);
    if (attacker)
        attributions.push_back(attacker->GetAttribution());
    return CalcRate(value,
        GetResistRate(&target, attributions, WeaponOf(attacker),
            attacker ? attacker->GetPenetrations() : EntityStatus::Penetrations()));
}

// Higher means more damage, in spite of the name: 10'000 is neutral and anything above it is a
// weakness. GetDamageEffect relies on that same border.
int64_t GetResistRate(const EntityStatus* target, const List<MstAttributionEnum>& attributions,
    MstAttributionEnum weapon, const EntityStatus::Penetrations& penetrations)
{
    if (!target)
        return 10'000;
    int64_t rate = 10'000 + target->GetResistRate(attributions, penetrations);
    if (weapon != MstAttributionEnum::None)
    {
        using enum MstBattleSystemTypeEnum;
        // The weapon is compared with the target's attribution on its own, apart from the
        // attributions of the blow, and moves the rate by a system parameter.
        if (weapon == GetWeakAttribution(target->GetAttribution()))
            rate += BattleWorld::GetSystemParam(AttributionWeaponWeakEffect);
        if (weapon == GetResistAttribution(target->GetAttribution()))
            rate += BattleWorld::GetSystemParam(AttributionWeaponResistEffect);
    }
    // Status effects on the weapon's attribution count half. A rate of 11'500 with an effect of
    // 1'000 ends at 12'000, which is 1.2 times the damage.
    return rate + target->GetStatusEffectValue(weapon) / 2;
}

MstBattleHitTypeEnum GetDamageEffect(
    const EntityStatus& target, const List<MstAttributionEnum>& attributions, const EntityStatus* attacker)
{
    // Critical as a hit type stands for a struck weakness and has nothing to do with
    // data.IsCritical. A rate of exactly 10'000 is still Normal.
    const bool isWeak =
        attacker && GetResistRate(&target, attributions, WeaponOf(attacker), attacker->GetPenetrations()) > 10'000;
    return isWeak ? MstBattleHitTypeEnum::Critical : MstBattleHitTypeEnum::Normal;
}

FixedValueInt64 CalcAttackerAbilityDamage(
    FixedValueInt64 value, EntityStatus& target, EntityStatus* attacker, const DamageData& data)
{
    // Rates of several abilities are summed before they are applied once: 2'000 and 1'000 give 1.3
    // times the value, not 1.2 times 1.1.
    int64_t rate = 10'000;
    if (attacker)
        for (const auto& element : attacker->GetAbilityElements())
        {
            // The first valid Death element ends the step. The value is raised to the target's
            // Hp() if it was lower, and rates gathered so far are dropped, though their elements
            // have already been used. Later steps still work on the result.
            if (element->Effect() == Ability::Death && IsValid(*element, attacker, &target, true))
            {
                Work(*element, *attacker);
                return std::max(value.ToSingle(), float(target.Hp()));
            }
            if (!IsRaisedBy(*element, *attacker, target, data))
                continue;
            Work(*element, *attacker);
            rate += element->RateValue();
        }
    return CalcRate(value, rate);
}

FixedValueInt64 CalcAbilityDamage(FixedValueInt64 value, EntityStatus& target, EntityStatus* attacker)
{
    int64_t rate = 10'000;
    for (const auto& element : target.GetAbilityElements())
    {
        const Ability effect = element->Effect();
        // Both kinds depend on a condition of the target. One lowers the rate and the other raises
        // it: a defence of 3'000 and a weakness of 1'000 leave 8'000.
        if ((effect != Ability::DefenseByCondition && effect != Ability::DamagedByCondition)
            || !IsValid(*element, &target, attacker, true))
            continue;
        Work(*element, target);
        rate += effect == Ability::DamagedByCondition ? element->RateValue() : -element->RateValue();
    }
    return CalcRate(value, rate);
}

FixedValueInt64 CalcWeaponPlaceBonusDamage(FixedValueInt64 value, const EntityStatus* attacker)
{
    const auto& master = Master();
    const auto weapon = attacker ? attacker->GetWeaponData() : nullptr;
    const auto row = weapon ? GetWeaponRecord(weapon, master) : nullptr;
    const int64_t setId = BattleWorld::CurrentSetting().WeaponPlaceBonusSetId;
    // The row has to be tested before its PlaceBonusId is read. A battle without a bonus set, or a
    // weapon whose bonus is not in the set, leaves the value alone.
    if (!row || setId == 0
        || !IsExistPlaceBonusId(master.Get<MstWeaponPlaceBonusSetRecord>(), setId, row->PlaceBonusId))
        return value;
    return CalcRate(value, GetLayerBonusRate(weapon, master));
}

// ---- chains

int64_t GetChainDamageRate(int32_t chainCount)
{
    const auto& master = Master();
    const auto table = master.Get<MstBattleChainDamageRecord>();
    int64_t rate = GetDamageRate(table, chainCount);
    // In a wall defence battle the second table takes over where the first one ends: if the first
    // goes up to 100, a chain of 120 looks up 20 there, and both rates are added.
    if (BattleWorld::CurrentSetting().IsWallDefenseBattle())
        rate += GetDamageRate(master.Get<MstWdChainDamageRecord>(), chainCount - GetDamageMaxCount(table));
    return rate;
}

int64_t GetKingSignDamageRate(int64_t kingSignCount)
{
    return GetDamageRate(Master().Get<MstBattleKingSignDamageRecord>(), kingSignCount);
}

// Half the share of the maximum that was lost, taken of the full gauge: losing a quarter with a
// gauge of 1000 gives 125 points. Healing and zero give none. maxHitPoint is a divisor and must be
// above 0.
int32_t GetOverDriveDamaged(FixedValueInt64 damage, FixedValueInt64 maxHitPoint)
{
    if (damage <= FixedValueInt64())
        return 0;
    const FixedValueInt64 most = BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive);
    return int32_t(most * (damage / maxHitPoint) * FixedValueInt64::OfHundredths(50));
}

int64_t GetSpeed(int64_t agility, int64_t slowest, int64_t fastest)
{
    constexpr int64_t Least = 40, Most = 100;
    constexpr float WidestRange = 2.5f;
    // If everybody already lies strictly between the two bounds, agilities count as they are.
    if (fastest < Most && slowest > Least)
        return agility;
    // A field spread too wide is stretched linearly onto 40 to 100: between 50 and 200, an agility
    // of 100 becomes 60. Testing slowest first avoids a division by 0, and equal agilities, which
    // get here only at 0 or below, take the middle, 70.
    if (slowest <= 0 || float(fastest) / float(slowest) > WidestRange)
        return fastest == slowest ? (Least + Most) / 2
                                  : (agility - slowest) * (Most - Least) / (fastest - slowest) + Least;
    // A narrower field keeps its proportions and is scaled until its middle sits at 70: from 100
    // to 200, the ends become 46 and 93. As 100 is 2.5 times 40, the ends stay at about those
    // bounds.
    return int64_t(float(Least + Most) / 2 / float((fastest + slowest) / 2) * float(agility));
}

} // namespace App
