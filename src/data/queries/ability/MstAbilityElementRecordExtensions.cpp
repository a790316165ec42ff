/*
 * Puts an ability element into words, in a full, a short and a value form, and finds its
 * attributions and category. Each form comes from a text row, whose parameters say which facts
 * fill its gaps; GetArgText turns one such parameter into a string for all three. Level bonuses
 * are added there, so the texts show raised values. How a number is written, as a percentage, a
 * decimal or a plain number, depends on the element's effect and the status it changes.
 */
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"

#include "core/util/StringDefine.hpp"
#include "data/queries/ability/MstAbilityConditionRecordExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/common/ElementTexts.hpp"
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"

namespace App
{

namespace
{

// The line break belongs to the cost, so that GetFullText can append the result without asking
// whether there is one.
std::string CostText(const MstAbilityElementRecord& element, const QueryContext& context)
{
    switch (element.CostType)
    {
    case MstAbilityCostTypeEnum::None: return "";
    case MstAbilityCostTypeEnum::Bp: return "\n" + context.Message(MstMessageTypeEnum::UseBp, {element.Cost});
    case MstAbilityCostTypeEnum::HpValue: return "\n" + context.Message(MstMessageTypeEnum::UseHp, {element.Cost});
    case MstAbilityCostTypeEnum::HpRate:
        // The rate is stored in hundredths of a percent, and the message wants percent: 1500
        // becomes 15.
        return "\n" + context.Message(MstMessageTypeEnum::UseHpPercent, {element.Cost / 100});
    }
    throw RuleError("an ability element has a cost of an unknown kind");
}

// The short forms have one argument; without it the text stays as it is.
std::string WithArgument(const std::string& text, const std::string& argument)
{
    return argument.empty() ? text : Format(text, {argument});
}

} // namespace

std::string GetFullText(
    const MstAbilityElementRecord* element, const AdditionalValue& additional, const QueryContext& context)
{
    const auto row = GetTextId(element, context);
    // This check also covers a missing element, which must have no text row, because the element
    // is dereferenced further down.
    if (!row)
        return "";
    const auto argument = [&](MstAbilityElementTextArgsEnum param)
    { return GetArgText(element, param, additional, context); };
    // All five arguments are always passed; an unused one has the kind None and is an empty
    // string.
    std::string text = Format(row->FullFormat,
        {argument(row->FullParam1), argument(row->FullParam2), argument(row->FullParam3), argument(row->FullParam4),
            argument(row->FullParam5)});
    // Whether there is a limit on uses is decided by the row alone; levels only raise one that
    // exists. A row with 2 and a bonus of 1 is noted as 3, a row with 0 gets no note whatever the
    // bonus. The note goes in before the cost, which stays on the last line.
    if (element->ActionNum > 0)
        text = StringDefine::WithNote(std::move(text),
            context.Message(MstMessageTypeEnum::MaxActionNum, {element->ActionNum + additional.ActionNum}));
    return text + CostText(*element, context);
}

std::string GetShortText(
    const MstAbilityElementRecord* element, const AdditionalValue& additional, const QueryContext& context)
{
    const auto row = GetTextId(element, context);
    // An argument that turns out empty, such as the name of a missing row, leaves the format
    // unfilled instead of putting a blank into it.
    return row ? WithArgument(row->ShortFormat, GetArgText(element, row->ShortParam1, additional, context)) : "";
}

std::string GetValueText(
    const MstAbilityElementRecord* element, const AdditionalValue& additional, const QueryContext& context)
{
    const auto row = GetTextId(element, context);
    return row ? WithArgument(row->ValueFormat, GetArgText(element, row->ValueParam1, additional, context)) : "";
}

std::string GetArgText(const MstAbilityElementRecord* element, MstAbilityElementTextArgsEnum param,
    const AdditionalValue& additional, const QueryContext& context)
{
    using enum MstAbilityElementTextArgsEnum;
    if (!element)
        return "";
    // The result is only the bare argument; the words around it come from the text row. A kind
    // without a case ends in the error below.
    switch (param)
    {
    case None: return "";
    case Attribution: return GetDisplayName(GetAttributionSetKeyId(element, context), context);
    case StatusAilment: return GetDisplayName(element->StatusAilment, context);
    case SkillName: return FieldOf(GetSkillId(element, context), &MstSkillRecord::DisplayName);
    case Condition:
    {
        const auto condition = GetConditionId(element, context);
        // A condition row with id 0 stands for none, so its text isn't used. The limit below is
        // treated the same way.
        return condition && condition->Id > 0 ? GetText(condition, context) : "";
    }
    case TargetParam: return GetDisplayName(element->TargetParam, context);
    case RateValue:
    {
        // The bonus is added before formatting, since both are in the same unit: 1000 and 200 are
        // written as one rate of 1200.
        const int64_t rate = element->RateValue + additional.RateValue;
        return IsNonPercentRateValue(*element) ? DecimalText(rate) : PercentText(rate);
    }
    case AddValue:
    {
        const MstCharaStatusTypeEnum status = element->TargetParam;
        // Must come before the question whether the value is a rate: battle points are written as
        // plain numbers whatever the effect is.
        if (status == MstCharaStatusTypeEnum::BattlePoint || status == MstCharaStatusTypeEnum::MaxBattlePoint)
            return std::to_string(element->AddValue); // levels don't raise these
        const int64_t value = element->AddValue + additional.AddValue;
        return IsRateValueForAddTargetParam(*element) ? PercentText(value) : std::to_string(value);
    }
    case LotteryAction: return PercentText(element->LotteryAction + additional.LotteryAction);
    case ActionNum: return std::to_string(element->ActionNum + additional.ActionNum);
    case Trigger: return GetDisplayName(element->AbilityTrigger, context);
    case Target: return GetDisplayName(element->Target, context);
    case WeaponCategory: return FieldOf(GetWeaponCategoryId(element, context), &MstWeaponCategoryRecord::DisplayName);
    case TurnNum: return std::to_string(element->Turn);
    case Limit:
    {
        const auto limit = GetLimitId(element, context);
        return limit && limit->Id > 0 ? GetText(limit, context) : "";
    }
    }
    throw RuleError("an ability element's text has an argument of an unknown kind");
}

bool IsNonPercentRateValue(const MstAbilityElementRecord& element)
{
    // The rate of a status change is written as a decimal number, that of other effects as a
    // percentage.
    return element.Effect == MstAbilityEffectEnum::StatusChange;
}

bool IsRateValueForAddTargetParam(const MstAbilityElementRecord& element)
{
    using enum MstAbilityEffectEnum;
    // For the effects listed here the added value is a rate whatever status the row names. For the
    // rest the status decides, so a new effect that adds a rate has to be listed, or its value may
    // be shown as a plain number.
    switch (element.Effect)
    {
    case PursuitLotteryActionUp:
    case PursuitRateValueUp:
    case CounterLotteryActionUp:
    case CounterRateValueUp:
    case GuardEffectUp:
    case GuardRateUp:
    case StatusAilmentDamage:
    case CriticalBoost:
    case CriticalDamageBoost:
    case HealBoost:
    case ReflectionBoost: return true;
    default: return IsAddParamDescriptionRateValueType(element.TargetParam);
    }
}

List<MstAttributionEnum> GetAttributions(const MstAbilityElementRecord* element, const MasterdataAccessor& master)
{
    // Goes from the element to its attribution set and from there to the single attributions.
    return GetAttributions(GetAttributionSetKeyId(element, master), master);
}

Ref<const MstAbilityCategoryRecord> GetAbilityCategoryRecord(
    const MstAbilityElementRecord* element, const MasterdataAccessor& master)
{
    // The category hangs on the effect alone, so elements with the same effect share it. Without
    // an element there is none.
    return element ? GetAbilityCategoryRecord(element->Effect, master) : nullptr;
}

Ref<const MstAbilityCategoryRecord> GetAbilityCategoryRecord(
    MstAbilityEffectEnum effect, const MasterdataAccessor& master)
{
    // Two steps: the effect leads to its parameter row, and that row to the category.
    return GetAbilityCategory(GetRecord(master.Get<MstAbilityEffectParamRecord>(), effect), master);
}

std::string GetDisplayName(MstAbilityTriggerEnum trigger, const MasterdataAccessor& master)
{
    // The row is searched by its trigger field. A trigger without a row gives an empty name, not
    // an error; targets below work alike.
    return FieldOf(
        FindBy(master.Get<MstAbilityTriggerParamRecord>(), &MstAbilityTriggerParamRecord::AbilityTrigger, trigger),
        &MstAbilityTriggerParamRecord::DisplayName);
}

std::string GetDisplayName(MstAbilityTargetEnum target, const MasterdataAccessor& master)
{
    return FieldOf(
        FindBy(master.Get<MstAbilityTargetParamRecord>(), &MstAbilityTargetParamRecord::AbilityTarget, target),
        &MstAbilityTargetParamRecord::DisplayName);
}

} // namespace App
