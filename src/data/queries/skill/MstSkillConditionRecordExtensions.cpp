/*
 * Decides whether a skill's condition holds for the combatants at hand, and words it for display.
 * IsValid first picks whom the condition is about: types about one side go on to IsMetBy with that
 * side as the subject, while those about the battle, the pair or the combo are worked out in
 * place. Numeric conditions end in IsValidValue, which hands the record's relation and threshold
 * to IsMet. GetText takes a separate path and fills the record's text with two arguments made by
 * ArgText.
 */
#include "data/queries/skill/MstSkillConditionRecordExtensions.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/common/ElementTexts.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/rules/common/RuleError.hpp"
#include "records/Lookups.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"

namespace App
{

namespace
{

using Type = MstSkillConditionTypeEnum;

// Skills know the same relations as abilities, but for the last.
MstAbilityExpressionEnum ExpressionOf(const MstSkillConditionRecord& condition)
{
    // The cast goes by number, so the relations both enums share must keep the same numeric
    // values.
    return MstAbilityExpressionEnum(condition.ConditionExpression);
}

// Single precision: 7 of 10 hit points are 7000, where a double would make it 6999.
int64_t HitPointRate(const CombatantView& combatant)
{
    const float rate = float(combatant.HitPoint()) / combatant.GetMaxHitPoint().ToSingle();
    // Per ten thousand, with the fraction dropped: 1 of 3 hit points gives 3333.
    return int64_t(rate * 10000.0f);
}

// The caller has already chosen the subject, so the Self and Other form of a type can share one
// case here.
bool IsMetBy(const MstSkillConditionRecord& condition, const CombatantView& subject, const MasterdataAccessor& master)
{
    switch (condition.ConditionType)
    {
    case Type::SelfHpValue:
    case Type::OtherHpValue: return IsValidValue(condition, HitPointRate(subject));
    case Type::SelfStatusAilment:
    case Type::OtherStatusAilment: return subject.IsStatusAilment(condition.StatusAilment);
    case Type::SelfSpecies:
    case Type::OtherSpecies: return subject.GetSpeciesId() == condition.SpeciesId;
    case Type::SelfAttribution:
    case Type::OtherAttribution: return IsContainAttribution(&condition, master, subject.GetAttribution());
    case Type::SelfBarrierValue:
    case Type::OtherBarrierValue: return IsValidValue(condition, subject.GetBarrierPoint());
    // Only the two extra point types are meant to arrive here. Another type passed on by IsValid
    // would be read as extra points unless it gets a case of its own.
    default: return IsValidValue(condition, subject.GetExtraPoint(condition.ExtraPointType));
    }
}

// Nothing for an argument that isn't used.
std::optional<std::string> ArgText(
    const MstSkillConditionRecord& condition, MstSkillConditionTextArgsEnum param, const MasterdataAccessor& master)
{
    switch (param)
    {
    case MstSkillConditionTextArgsEnum::None: return std::nullopt;
    case MstSkillConditionTextArgsEnum::ConditionValue:
        // Hit point thresholds are compared per ten thousand, so they go through DecimalText,
        // while other thresholds are written as the plain whole number.
        return condition.ConditionType == Type::SelfHpValue || condition.ConditionType == Type::OtherHpValue
            ? DecimalText(condition.ConditionValue)
            : std::to_string(condition.ConditionValue);
    case MstSkillConditionTextArgsEnum::StatusAilmentName: return GetDisplayName(condition.StatusAilment, master);
    case MstSkillConditionTextArgsEnum::SpeciesName:
        return FieldOf(GetSpeciesId(&condition, master), &MstSpeciesRecord::Name);
    case MstSkillConditionTextArgsEnum::AttributionName:
        return GetDisplayName(GetAttributionSetKeyId(&condition, master), master);
    case MstSkillConditionTextArgsEnum::DirectionName: return GetDisplayName(condition.Direction);
    }
    // Each case above returns, so only a value without a case gets this far.
    throw RuleError("a skill condition's text has an argument of an unknown kind");
}

} // namespace

bool IsValid(const MstSkillConditionRecord* condition, const CombatantView* owner, const CombatantView* other,
    const MasterdataAccessor& master)
{
    // Without a condition there is nothing to fulfil.
    if (!condition)
        return true;
    // Null while there is no battle. The chain, target and phase conditions then compare 0.
    const BattleView* battle = BattleView::Current;
    switch (condition->ConditionType)
    {
    case Type::None: return true;
    case Type::SelfHpValue:
    case Type::SelfStatusAilment:
    case Type::SelfSpecies:
    case Type::SelfAttribution:
    case Type::SelfBarrierValue:
    case Type::SelfExtraPointValue: return !owner || IsMetBy(*condition, *owner, master);
    case Type::OtherHpValue:
    case Type::OtherStatusAilment:
    case Type::OtherSpecies:
    case Type::OtherAttribution:
    case Type::OtherBarrierValue:
    // An owner is required as well, though only the other side is examined: without one the
    // condition holds unchecked.
    case Type::OtherExtraPointValue: return !owner || !other || IsMetBy(*condition, *other, master);
    case Type::OtherEnemyType:
        return !owner || !other || (other->Group() == ActorGroup::Enemy && other->EnemyType() == condition->EnemyType);
    case Type::ChainNum: return IsValidValue(*condition, battle ? battle->ChainCounter() : 0);
    case Type::TargetNum: return IsValidValue(*condition, battle ? battle->HitSignCount() : 0);
    case Type::PhaseNum: return IsValidValue(*condition, battle ? battle->GetPhaseNo() : 0);
    // One is added to the owner's count: a count of 2 is compared as 3, and no owner at all as 1.
    case Type::ComboNum: return IsValidValue(*condition, int64_t(owner ? owner->ContinuousSkill() : 0) + 1);
    // Stricter than its neighbours: if the other side is there but the owner isn't, this fails.
    case Type::Direction: return !other || (owner && other->IsDirection(*owner, condition->Direction));
    case Type::DistanceToTarget:
        // The cast drops the fraction and picks the whole-number overload, so a distance of 3.9 is
        // compared as 3.
        return !owner || !other
            || IsValidValue(*condition, int64_t((owner->GetPosition() - other->GetPosition()).Length()));
    }
    throw RuleError("a skill has a condition of an unknown type");
}

bool IsValidValue(const MstSkillConditionRecord& condition, int64_t value)
{
    return IsMet(ExpressionOf(condition), condition.ConditionValue, value);
}

bool IsValidValue(const MstSkillConditionRecord& condition, float value)
{
    return IsMet(ExpressionOf(condition), condition.ConditionValue, value);
}

bool IsContainAttribution(
    const MstSkillConditionRecord* condition, const MasterdataAccessor& master, MstAttributionEnum attribution)
{
    return IsContain(GetAttributionSetKeyId(condition, master), master, attribution);
}

std::string GetText(const MstSkillConditionRecord* condition, const QueryContext& context)
{
    // Both arguments are worked out before the text is filled, so an unknown kind in either one
    // throws.
    return condition ? FormatGiven(condition->Text, ArgText(*condition, condition->Param1, context),
                           ArgText(*condition, condition->Param2, context))
                     : "";
}

} // namespace App
