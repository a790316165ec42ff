/*
 * Checks conditions and limits of ability elements and puts them into words. Numeric conditions
 * are compared by the row's own expression, and attributions by the set that the row names. The
 * texts come from the rows as well: a kind stored beside the text says which field fills its gap,
 * and an unknown kind is an error. A limit is separate from a condition and looks only at the
 * style and the event.
 */
#include "data/queries/ability/MstAbilityConditionRecordExtensions.hpp"

#include "base/Format.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/common/ElementTexts.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/RuleError.hpp"
#include "data/rules/settings/TextRecords.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"

namespace App
{

namespace
{

// Nothing for an argument that isn't used.
std::optional<std::string> ArgText(
    const MstAbilityConditionRecord& condition, MstAbilityConditionTextArgsEnum param, const MasterdataAccessor& master)
{
    using Type = MstAbilityConditionTypeEnum;
    // Each case returns, so the error below is reached only by a kind that isn't listed. A new
    // kind needs a case here before design data can use it.
    switch (param)
    {
    case MstAbilityConditionTextArgsEnum::None: return std::nullopt;
    case MstAbilityConditionTextArgsEnum::ConditionValue:
        // Thresholds on hit points are written as decimals, other values as the plain number in
        // the row.
        return condition.ConditionType == Type::SelfHpValue || condition.ConditionType == Type::OtherHpValue
            ? DecimalText(condition.ConditionValue)
            : std::to_string(condition.ConditionValue);
    // The row is read directly, so a condition whose text names a skill must have that skill. The
    // same goes for the species below.
    case MstAbilityConditionTextArgsEnum::SkillDisplayName: return GetSkillId(&condition, master)->DisplayName;
    case MstAbilityConditionTextArgsEnum::StatusAilmentName: return GetDisplayName(condition.StatusAilment, master);
    case MstAbilityConditionTextArgsEnum::SpeciesName: return GetSpeciesId(&condition, master)->Name;
    case MstAbilityConditionTextArgsEnum::AttributionName:
        return GetDisplayName(GetAttributionSetKeyId(&condition, master), master);
    }
    throw RuleError("an ability condition's text has an argument of an unknown kind");
}

} // namespace

bool IsValidValue(const MstAbilityConditionRecord& condition, int64_t value)
{
    // The row's number comes before the measured one. Both are whole numbers here, so the compiler
    // wouldn't notice a swap, which would turn "greater" into "less".
    return IsMet(condition.ConditionExpression, condition.ConditionValue, value);
}

bool IsValidValue(const MstAbilityConditionRecord& condition, float value)
{
    return IsMet(condition.ConditionExpression, condition.ConditionValue, value);
}

bool IsContainAttribution(
    const MstAbilityConditionRecord* condition, const MasterdataAccessor& master, MstAttributionEnum attribution)
{
    return IsContain(GetAttributionSetKeyId(condition, master), master, attribution);
}

std::string GetText(const MstAbilityConditionRecord* condition, const MasterdataAccessor& master)
{
    // Both arguments are worked out before the text is filled in, so an unknown kind in either one
    // throws.
    return condition ? FormatGiven(condition->Text, ArgText(*condition, condition->Param1, master),
                           ArgText(*condition, condition->Param2, master))
                     : "";
}

bool IsValid(const MstAbilityLimitRecord* limit, int64_t styleId, MstEventTypeEnum eventType)
{
    // No row and a row with id 0 both mean that there is no limit.
    if (!limit || limit->Id == 0)
        return true;
    // Style 0 and event Invalid are wildcards, and both parts must hold. A limit for style 12 with
    // Invalid holds for style 12 in any event, and for style 13 in none.
    const bool isForStyle = limit->StyleId == 0 || limit->StyleId == styleId;
    return isForStyle && (limit->EventType == MstEventTypeEnum::Invalid || limit->EventType == eventType);
}

std::string GetText(const MstAbilityLimitRecord* limit, const MasterdataAccessor& master)
{
    if (!limit)
        return "";
    switch (limit->Param1)
    {
    // Returned as it stands, without going through Format.
    case MstAbilityLimitTextArgsEnum::None: return limit->Text;
    case MstAbilityLimitTextArgsEnum::StyleName: // also the hero by the name that everybody starts with
    {
        const auto style = master.Get<MstPlayerStyleRecord>().Get(limit->StyleId);
        // A missing style gives character id 0 here, and names that aren't found are joined as
        // empty strings instead of failing.
        const auto chara = master.Get<MstCharaRecord>().Get(FieldOf(style, &MstPlayerStyleRecord::CharaId));
        return Format(limit->Text,
            {JoinNames(
                {FieldOf(style, &MstPlayerStyleRecord::DisplayName), FieldOf(chara, &MstCharaRecord::DisplayName)},
                master)});
    }
    }
    throw RuleError("an ability limit's text has an argument of an unknown kind");
}

} // namespace App
