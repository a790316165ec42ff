// From attack and defence to a number. Each step takes the value of the one before it and cuts to two decimals, so
// their order is part of the rules. Rates are per ten thousand.
#pragma once
#include "battle/rules/attack/AttackData.hpp"

#include <utility>

namespace App
{

constexpr int64_t DamageMax = 999'999'999'999;

// What the attributions of a blow are, and what it does. Notes in the data whether it was critical and how it struck.
std::pair<List<MstAttributionEnum>, FixedValueInt64> CalcDamageData(EntityStatus& target, EntityStatus* attacker,
    DamageData& data, int64_t ignoreDefRate, int64_t boostValue, int64_t criticalValue, int64_t criticalDamageValue);

// ---- its steps

FixedValueInt64 CalcBasicDamage(
    EntityStatus* target, EntityStatus* attacker, int64_t ignoreDefRate); // 0 without either
FixedValueInt64 CalcBasicDamage(int64_t atk, int64_t def, int64_t ignoreDefRate);
FixedValueInt64 CalcCriticalDamage(FixedValueInt64 value, const EntityStatus* attacker, DamageData& data,
    int64_t criticalValue, int64_t criticalDamageValue);
FixedValueInt64 CalcRate(FixedValueInt64 value, int64_t rate);
FixedValueInt64 CalcLvCorrectDamage(FixedValueInt64 value, const EntityStatus& target, const EntityStatus* attacker);
int64_t GetLvCorrectRate(int64_t levelDifference, ActorGroup attacker);
FixedValueInt64 CalcResistDamage(
    FixedValueInt64 value, const EntityStatus* attacker, const EntityStatus& target, const DamageData& data);
int64_t GetResistRate(const EntityStatus* target, const List<MstAttributionEnum>& attributions,
    MstAttributionEnum weapon, const EntityStatus::Penetrations& penetrations);
FixedValueInt64 CalcAttackerAbilityDamage(
    FixedValueInt64 value, EntityStatus& target, EntityStatus* attacker, const DamageData& data);
FixedValueInt64 CalcAbilityDamage(FixedValueInt64 value, EntityStatus& target, EntityStatus* attacker);
FixedValueInt64 CalcWeaponPlaceBonusDamage(FixedValueInt64 value, const EntityStatus* attacker);
MstBattleHitTypeEnum GetDamageEffect(
    const EntityStatus& target, const List<MstAttributionEnum>& attributions, const EntityStatus* attacker);

// ---- chains, and what else grows with a battle

int64_t GetChainDamageRate(int32_t chainCount); // on top of 10000
int64_t GetKingSignDamageRate(int64_t kingSignCount);
int32_t GetOverDriveDamaged(FixedValueInt64 damage, FixedValueInt64 maxHitPoint); // points for whoever was hurt
// Agilities as they count among others, from the slowest to the fastest: neither is left behind.
int64_t GetSpeed(int64_t agility, int64_t slowest, int64_t fastest);

} // namespace App
