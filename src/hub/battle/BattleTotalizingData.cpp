/*
 * Counts what happens in a battle and sums it up afterwards. The Add methods of the outer type
 * check the ids, then write into maps keyed by member or by kind of enemy; the getters read those
 * maps without adding to them. Damage and targets go one level deeper, to a record for each skill,
 * which the sums walk through again. The world may appear in the damage tables, but not in the
 * plain counts for members.
 */
#include "hub/battle/BattleTotalizingData.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Data = BattleTotalizingData;

// Stricter than the test for damage: the world, with style -1, fails here, as does style 0.
bool IsSomebody(Data::Member member) { return member.first >= 1; }

void Count(Data::PerMember<int32_t>& counts, Data::Member member)
{
    if (IsSomebody(member))
        ++counts[member];
}

void Count(Data::PerEnemy<int32_t>& counts, int64_t enemyId)
{
    if (enemyId > 0)
        ++counts[enemyId];
}

template <class Key, class Value>
Value ValueOf(const std::map<Key, Value>& values, const Key& key)
{
    // Reading with operator[] would add an empty entry, and isn't possible on a const map. A
    // missing key gives a default value, hence zeros for whoever did nothing.
    const auto value = values.find(key);
    return value == values.end() ? Value() : value->second;
}

template <class Key, class Value>
void AddAll(std::map<Key, Value>& values, const std::map<Key, Value>& others)
{
    // A key that is new here starts from a default record. Its minimum is the largest int64_t, so
    // the first merge takes over the other's minimum unchanged.
    for (const auto& [key, other] : others)
        values[key].Add(other);
}

// The field is chosen by a pointer to member, so that damage and real damage share one loop here
// and in Top and All.
int64_t Sum(const Data::SkillUnitData& unit, int64_t Data::SkillCountData::* field)
{
    int64_t sum = 0;
    for (const auto& [skill, counts] : unit.SkillCountDatas)
        sum += counts.*field;
    return sum;
}

int64_t Top(const Data& data, int64_t Data::SkillCountData::* field)
{
    // Starting from 0 makes an empty table come to 0.
    int64_t top = 0;
    for (const auto& [member, unit] : data.DamageDictionary)
        top = std::max(top, Sum(unit, field));
    return top;
}

int64_t All(const Data& data, int64_t Data::SkillCountData::* field, bool excludeSystem)
{
    int64_t sum = 0;
    // Negative styles are the world's. With members at 500 and 300 and the world at 200, the sum
    // is 1000, or 800 when the system is excluded.
    for (const auto& [member, unit] : data.DamageDictionary)
        if (!excludeSystem || member.first >= 0)
            sum += Sum(unit, field);
    return sum;
}

} // namespace

// ---- one skill

void Data::SkillCountData::Add(int64_t count, int64_t damage, int64_t realDamage, DamageType type)
{
    // A hit without damage leaves no trace, not even in Count, so it can't pull the minimum down
    // to 0.
    if (damage < 1)
        return;
    Count += count;
    Damage += damage;
    // A negative loss counts as 0 and can't shrink the sum.
    RealDamage += std::max<int64_t>(realDamage, 0);
    MaxDamage = std::max(MaxDamage, damage);
    // A normal hit of 300 and a guarded one of 80 give Count 2, Damage 380, MaxDamage 300 and
    // MinDamage 300. If every hit was guarded, MinDamage keeps its huge starting value, so check
    // for that before showing it.
    if (type != DamageType::Guard)
        MinDamage = std::min(MinDamage, damage);
}

void Data::SkillCountData::Add(const SkillCountData& other)
{
    Count += other.Count;
    Damage += other.Damage;
    RealDamage += other.RealDamage;
    // Extremes are compared, not added. A side without hits has 0 as its maximum and the largest
    // int64_t as its minimum, and so changes neither.
    MaxDamage = std::max(MaxDamage, other.MaxDamage);
    MinDamage = std::min(MinDamage, other.MinDamage);
}

void Data::SkillTargetData::Add(int64_t count, int64_t targets)
{
    // Uses of a skill and targets reached are kept apart: one use on 3 targets and one on 1 give
    // Count 2, TargetCount 4, maximum 3 and minimum 1.
    Count += count;
    TargetCount += targets;
    MaxTargetCount = std::max(MaxTargetCount, targets);
    MinTargetCount = std::min(MinTargetCount, targets);
}

void Data::SkillTargetData::Add(const SkillTargetData& other)
{
    Count += other.Count;
    TargetCount += other.TargetCount;
    MaxTargetCount = std::max(MaxTargetCount, other.MaxTargetCount);
    MinTargetCount = std::min(MinTargetCount, other.MinTargetCount);
}

void Data::SkillUnitData::Add(const SkillUnitData& other)
{
    // Both maps are merged skill by skill; a skill that only the other side has is taken over.
    AddAll(SkillCountDatas, other.SkillCountDatas);
    AddAll(SkillTargetDatas, other.SkillTargetDatas);
}

int64_t Data::SkillUnitData::GetDamage(int64_t skill) const { return ValueOf(SkillCountDatas, skill).Damage; }
int64_t Data::SkillUnitData::GetRealDamage(int64_t skill) const { return ValueOf(SkillCountDatas, skill).RealDamage; }
int64_t Data::SkillUnitData::GetDamageSum() const { return Sum(*this, &SkillCountData::Damage); }
int64_t Data::SkillUnitData::GetRealDamageSum() const { return Sum(*this, &SkillCountData::RealDamage); }

void Data::StatusAilmentData::Add(MstStatusAilmentEnum ailment, bool isSuccess)
{
    // The entry is made and its Count raised together, so SuccessRate doesn't divide by zero for
    // an ailment recorded here. Asking the rate of a default record would.
    auto& counts = StatusAilmentCountDatas[ailment];
    ++counts.Count;
    counts.SuccessCount += isSuccess;
}

void Data::StatusAilmentData::Add(const StatusAilmentData& other)
{
    for (const auto& [ailment, counts] : other.StatusAilmentCountDatas)
    {
        StatusAilmentCountDatas[ailment].Count += counts.Count;
        StatusAilmentCountDatas[ailment].SuccessCount += counts.SuccessCount;
    }
}

// ---- counting

void Data::AddChainCount(int32_t chain)
{
    // The key is the length, the value how often it occurred. GetMaxChainCount takes the last key
    // of the sorted map, so lengths below 1 must stay out.
    if (chain > 0)
        ++ChainCount[chain];
}

void Data::AddOverDriveCount(Member member) { Count(OverDriveCount, member); }

void Data::AddDefeatCount(Member member, int64_t enemyId)
{
    // The two are checked separately: a member who falls with enemy id 0 still counts in
    // DefeatCount, and DefeatedCount stays as it was.
    Count(DefeatCount, member);
    Count(DefeatedCount, enemyId);
}

void Data::AddBreakCount(Member member) { Count(BreakCount, member); }
void Data::AddTurnCountPlayer(Member member) { Count(TurnCountPlayer, member); }
void Data::AddTurnCountEnemy(int64_t enemyId) { Count(TurnCountEnemy, enemyId); }
void Data::AddEvasionCountPlayer(Member member) { Count(EvasionCountPlayer, member); }
void Data::AddEvasionCountEnemy(int64_t enemyId) { Count(EvasionCountEnemy, enemyId); }
void Data::AddGuardCountPlayer(Member member) { Count(GuardCountPlayer, member); }
void Data::AddGuardCountEnemy(int64_t enemyId) { Count(GuardCountEnemy, enemyId); }

void Data::AddDamagePlayer(
    Member member, MstPlayerSkillSlotEnum slot, int64_t damage, int64_t realDamage, DamageType type)
{
    // Only style 0 is refused, so that World gets its own entry, which All can leave out later.
    // The test comes before operator[], or a hit without damage would create an empty entry.
    if (member.first != 0 && damage > 0)
        DamageDictionary[member].SkillCountDatas[int64_t(slot)].Add(1, damage, realDamage, type);
}

void Data::AddDamageEnemy(int64_t enemyId, int64_t skillId, int64_t damage, int64_t realDamage, DamageType type)
{
    // Enemies are keyed by the skill's own id, not by slot, so their tables can't be merged with
    // those of the members.
    if (enemyId != 0 && skillId != 0 && damage > 0)
        DamageDictionaryEnemy[enemyId].SkillCountDatas[skillId].Add(1, damage, realDamage, type);
}

void Data::AddTargetCountPlayer(Member member, MstPlayerSkillSlotEnum slot, int64_t targets)
{
    // Each call is one use of the skill, however many targets it reached.
    if (member.first != 0 && targets > 0)
        DamageDictionary[member].SkillTargetDatas[int64_t(slot)].Add(1, targets);
}

void Data::AddTargetCountEnemy(int64_t enemyId, int64_t skillId, int64_t targets)
{
    if (enemyId != 0 && skillId != 0 && targets > 0)
        DamageDictionaryEnemy[enemyId].SkillTargetDatas[skillId].Add(1, targets);
}

void Data::AddDamaged(Member member, int64_t damage)
{
    if (member.first == 0 || damage <= 0)
        return;
    // Holds the entry by reference, so count and value go up together.
    auto& taken = DamagedDictionary[member];
    ++taken.Count;
    taken.Value += damage;
}

void Data::AddStatusAilmentPlayer(Member member, MstStatusAilmentEnum ailment, bool isSuccess)
{
    if (IsSomebody(member))
        StatusAilmentDatasPlayer[member].Add(ailment, isSuccess);
}

void Data::AddStatusAilmentEnemy(int64_t enemyId, MstStatusAilmentEnum ailment, bool isSuccess)
{
    if (enemyId > 0)
        StatusAilmentDatasEnemy[enemyId].Add(ailment, isSuccess);
}

// ---- what it comes to

int32_t Data::GetMaxChainCount() const { return ChainCount.empty() ? 0 : ChainCount.rbegin()->first; }
int64_t Data::GetOverDriveCount(Member member) const { return ValueOf(OverDriveCount, member); }
int64_t Data::GetDamagedCount(Member member) const { return ValueOf(DamagedDictionary, member).Count; }
int64_t Data::GetDamagedValue(Member member) const { return ValueOf(DamagedDictionary, member).Value; }

int64_t Data::GetDamage(Member member, MstPlayerSkillSlotEnum slot) const
{
    // The slot is cast as in AddDamagePlayer; both must use the same key, or the damage isn't
    // found.
    return ValueOf(DamageDictionary, member).GetDamage(int64_t(slot));
}

int64_t Data::GetRealDamage(Member member, MstPlayerSkillSlotEnum slot) const
{
    return ValueOf(DamageDictionary, member).GetRealDamage(int64_t(slot));
}

int64_t Data::GetDamageSum(Member member) const { return ValueOf(DamageDictionary, member).GetDamageSum(); }
int64_t Data::GetRealDamageSum(Member member) const { return ValueOf(DamageDictionary, member).GetRealDamageSum(); }
int64_t Data::GetTopDamageSum() const { return Top(*this, &SkillCountData::Damage); }
int64_t Data::GetTopRealDamageSum() const { return Top(*this, &SkillCountData::RealDamage); }
int64_t Data::GetAllDamageSum(bool excludeSystem) const { return All(*this, &SkillCountData::Damage, excludeSystem); }

int64_t Data::GetAllRealDamageSum(bool excludeSystem) const
{
    return All(*this, &SkillCountData::RealDamage, excludeSystem);
}

// Needs no switch for the system, since Count never lets the world into BreakCount.
int64_t Data::GetAllBreakCount() const
{
    int64_t sum = 0;
    for (const auto& [member, count] : BreakCount)
        sum += count;
    return sum;
}

} // namespace App
