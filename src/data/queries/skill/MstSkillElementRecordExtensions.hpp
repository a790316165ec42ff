/*
 * Offers the queries on skill elements, which come in two shapes: the master records as stored,
 * and SkillElementData, which carries level additions and overrides along. GetSkillElementDatas
 * leads from the first to the second. The validity test, texts and attributions exist for records,
 * and the boost sums work on SkillElementData, judging validity anew on each call for the owner
 * and the other side given.
 */
#pragma once
#include "data/queries/skill/MstSkillConditionRecordExtensions.hpp"
#include "data/queries/skill/SkillElementData.hpp"

#include <utility>

namespace App
{

// A null element is valid. One that needs a spell is valid only if the owner is there and has
// completed it, and its own condition must hold too.
bool IsValid(const MstSkillElementRecord* element, const CombatantView* owner, const CombatantView* other,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
List<MstAttributionEnum> GetAttributions(const MstSkillElementRecord* element, const MasterdataAccessor& master);
inline bool IsDamageElement(const MstSkillElementRecord& element)
{
    return element.Effect == MstSkillEffectEnum::Damage;
}
bool IsLastHitElement(const MstSkillElementRecord& element); // works on the last hit of a skill only

// ---- texts

std::string GetDescription(const MstSkillElementRecord* element, const AdditionalValue* additional,
    const OverrideValue* override, int32_t hitCount, const QueryContext& context = {});
// Uses the record's own values. A null element gives an empty text, and a hitCount below 2 isn't
// mentioned.
std::string GetDescription(const MstSkillElementRecord* element, int32_t hitCount, const QueryContext& context = {});
// Includes the additions and overrides that the data carries.
std::string GetDescription(const SkillElementData& element, int32_t hitCount, const QueryContext& context = {});
// Each on its own line.
std::string GetDescription(
    const List<Ref<const MstSkillElementRecord>>& elements, int32_t hitCount, const QueryContext& context = {});
std::string GetDescription(const List<SkillElementData>& elements, int32_t hitCount, const QueryContext& context = {});
// The status the element is about or, if it has none, its attributions with the word for
// resistance.
std::string GetTargetParamText(const MstSkillElementRecord* element, const QueryContext& context = {});
// Give value without the addition: for effects that remove buffs or debuffs, a value below 1 means
// all, whatever addValue is.
std::string GetAddParamDescription(MstSkillEffectEnum effect, MstCharaStatusTypeEnum status, int64_t value,
    int64_t addValue, const QueryContext& context = {});
bool IsAddParamDescriptionRateValueType(MstCharaStatusTypeEnum status); // shown in per cent

// ---- the elements of a skill in use

List<SkillElementData> GetSkillElementDatas(const List<Ref<const MstSkillElementRecord>>& elements);
List<MstAttributionEnum> GetAttributionEnums(const List<SkillElementData>& elements,
    const MasterdataAccessor& master = MasterdataAccessor::Instance()); // of the damage, each once

// What the boosts of one kind add up to, of those that are valid now.
using Elements = List<SkillElementData>;
// Sums rates only.
int64_t GetDamageBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other);
// Rates and added values together in one figure, as for the critical damage below.
int64_t GetCriticalBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other);
int64_t GetCriticalDamageBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other);
// Sums added values only, as does the turn boost.
int64_t GetAccuracyBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other);
int64_t GetTurnBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other);
int64_t GetDefenseReflectionValue(const Elements& elements, const CombatantView* owner, const CombatantView* other);
// These belong to one status each.
struct Boost
{
    // Kept apart from AddValue, since a share and a flat amount can't be summed.
    int64_t RateValue = 0;
    int64_t AddValue = 0;
};
// Counts only elements whose TargetParam equals targetParam exactly. The same goes for the buffs
// and debuffs.
Boost GetHealBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other,
    MstCharaStatusTypeEnum targetParam);
Boost GetBuffBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other,
    MstCharaStatusTypeEnum targetParam);
Boost GetDebuffBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other,
    MstCharaStatusTypeEnum targetParam);

// ---- neighbours

Ref<const MstSkillEffectParamRecord> GetSkillParamEffectRecord(
    const MasterTable<MstSkillEffectParamRecord>& table, MstSkillEffectEnum effect);
// One form of a spell, drawn by weight.
Ref<const MstSkillSpellElementRecord> GetSkillSpellElementRecord(
    const MasterTable<MstSkillSpellElementRecord>& table, int64_t spellId);

} // namespace App
