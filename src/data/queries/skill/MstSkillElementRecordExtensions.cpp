/*
 * Judges, sums up and words the elements that make up a skill. All descriptions of an element end
 * in the one GetDescription that looks up its text row and fills it through Description, which
 * merges the record's values with what replaces and what adds to them. The boost getters all run
 * through Sum, which adds up the currently valid elements of one effect, and differ in the effect
 * they ask for and in which half of the Boost they hand back. The rest turns records into
 * SkillElementData, collects attributions and draws a spell's form.
 */
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/common/ElementTexts.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/Lookups.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Effect = MstSkillEffectEnum;

// An element's own values, with what replaces and what adds to them.
class Description
{
public:
    // A null additional adds nothing and a null override replaces nothing, as both fall back to
    // default values. These two are copied, but the element and the context are only referred to,
    // so they must outlive this object.
    Description(const MstSkillElementRecord& element, const AdditionalValue* additional, const OverrideValue* override,
        const QueryContext& context)
        : _element(element),
          _additional(additional ? *additional : AdditionalValue()),
          _override(override ? *override : OverrideValue()),
          _context(context)
    {
    }

    std::string Argument(MstSkillElementTextArgsEnum kind) const
    {
        using enum MstSkillElementTextArgsEnum;
        switch (kind)
        {
        case Attribution:
        {
            // The key may be replaced, so the name is looked up from whichever id wins and not
            // from the record's own key.
            const int64_t keyId = Own(_override.AttributionSetKeyId, _element.AttributionSetKeyId);
            return GetDisplayName(_context.Master.Get<MstAttributionSetKeyRecord>().Get(keyId), _context);
        }
        case StatusAilment: return GetDisplayName(Own(_override.StatusAilment, _element.StatusAilment), _context);
        case TargetParam: return GetDisplayName(Own(_override.TargetParam, _element.TargetParam), _context);
        // Replacing comes first, adding second: an own rate of 5000 with 500 added gives 5500, and
        // with an override of 6000 it gives 6500.
        case RateValue: return PercentText(Own(_override.RateValue, _element.RateValue) + _additional.RateValue);
        case AddValue:
            // The base and the addition are passed separately because GetAddParamDescription looks
            // at the base alone to tell whether everything is meant.
            return GetAddParamDescription(_element.Effect, StatusType(), Own(_override.AddValue, _element.AddValue),
                _additional.AddValue, _context);
        case LotteryAction:
            return PercentText(Own(_override.LotteryAction, _element.LotteryAction) + _additional.LotteryAction);
        case TurnNum: return std::to_string(Own(_override.TurnNum, _element.TurnNum));
        case Condition: return GetText(GetConditionId(&_element, _context), _context);
        case ProcType: return GetDisplayName(Own(_override.ProcTypeEnum, _element.ProcType), _context);
        // A kind without a case leaves its place in the text empty instead of failing.
        default: return "";
        }
    }

private:
    template <class V>
    static V Own(V replacing, V own)
    {
        // The default value stands for "not replaced": Own(500, 300) is 500 but Own(0, 300) is
        // 300. An override therefore can't set a value to zero.
        return replacing != V() ? replacing : own;
    }
    // The two critical boosts imply their status by their effect, whatever the record's
    // TargetParam says. Mapping them here is what makes GetAddParamDescription show them in per
    // cent.
    MstCharaStatusTypeEnum StatusType() const
    {
        switch (_element.Effect)
        {
        case Effect::CriticalBoost: return MstCharaStatusTypeEnum::Critical;
        case Effect::CriticalDamageBoost: return MstCharaStatusTypeEnum::CriticalDamage;
        default: return _element.TargetParam;
        }
    }

    const MstSkillElementRecord& _element;
    AdditionalValue _additional;
    OverrideValue _override;
    const QueryContext& _context;
};

// Serves lists of records and lists of SkillElementData alike, since GetDescription is overloaded
// on the element. An element without a text leaves no blank line.
template <class List>
std::string Lines(const List& elements, int32_t hitCount, const QueryContext& context)
{
    std::string text;
    for (const auto& element : elements)
        if (const std::string line = GetDescription(element, hitCount, context); !line.empty())
            text += line + "\n";
    return text;
}

// Rates and added values are summed apart: two valid elements with rates of 1000 and 500 give a
// RateValue of 1500. Without a targetParam, elements for any status count.
Boost Sum(const Elements& elements, const CombatantView* owner, const CombatantView* other, Effect effect,
    std::optional<MstCharaStatusTypeEnum> targetParam = {})
{
    Boost boost;
    for (const auto& element : elements)
    {
        // The effect and the status are compared first, so conditions of unrelated elements are
        // never evaluated.
        if (element.Effect() != effect || (targetParam && element.TargetParam() != *targetParam)
            || !element.IsValid(owner, other, false))
            continue;
        boost.RateValue += element.RateValue();
        boost.AddValue += element.AddValue();
    }
    return boost;
}

} // namespace

bool IsValid(const MstSkillElementRecord* element, const CombatantView* owner, const CombatantView* other,
    const MasterdataAccessor& master)
{
    // A missing element puts up no obstacle, just like a missing condition.
    if (!element)
        return true;
    // A needed spell fails without an owner, whereas a condition about a missing owner holds. This
    // has to be asked before the condition, which knows nothing of spells.
    if (element->NeedSpell != 0 && !(owner && owner->IsSpellComplete()))
        return false;
    return IsValid(GetConditionId(element, master), owner, other, master);
}

List<MstAttributionEnum> GetAttributions(const MstSkillElementRecord* element, const MasterdataAccessor& master)
{
    return GetAttributions(GetAttributionSetKeyId(element, master), master);
}

// Works by exclusion: the effects listed here are the ones not tied to the last hit, and every
// other named effect is.
bool IsLastHitElement(const MstSkillElementRecord& element)
{
    switch (element.Effect)
    {
    case Effect::Invalid:
    case Effect::Damage:
    case Effect::DamageBoost:
    case Effect::CriticalBoost:
    case Effect::HealBoost:
    case Effect::TurnBoost:
    case Effect::BuffBoost:
    case Effect::DebuffBoost:
    case Effect::AddIgnoreDef:
    case Effect::CriticalDamageBoost:
    case Effect::Heal:
    case Effect::BoostByBarrier:
    case Effect::SkillShapeChange:
    case Effect::AddOdByDefeat:
    case Effect::PercentageDamage:
    case Effect::SelfPercentageDamage:
    case Effect::SelfPercentageDamageByTarget:
    case Effect::AccuracyBoost:
    case Effect::DefenseReflection:
    case Effect::HealByDamage:
    case Effect::BarrierByDamage:
    case Effect::BuffByDamage: return false;
    default:
        // A value without a name isn't part of the enum and is refused. A newly added effect does
        // have a name, so it counts as a last hit effect until it is listed above.
        if (NameOf(element.Effect).empty())
            throw RuleError("a skill element has an unknown effect");
        return true;
    }
}

std::string GetDescription(const MstSkillElementRecord* element, const AdditionalValue* additional,
    const OverrideValue* override, int32_t hitCount, const QueryContext& context)
{
    if (!element)
        return "";
    std::string text;
    // Without a text row the text stays empty, though the number of hits may still be appended
    // below.
    if (const auto row = GetTextId(element, context))
    {
        // All four arguments are worked out whether or not the format uses them.
        const Description description(*element, additional, override, context);
        text = Format(row->Format,
            {description.Argument(row->Param1), description.Argument(row->Param2), description.Argument(row->Param3),
                description.Argument(row->Param4)});
    }
    // Only damage shows its hits, and only from two on. Callers pass 0 to leave the number out.
    if (hitCount >= 2 && element->Effect == Effect::Damage)
        text += context.Message(MstMessageTypeEnum::HitCount, {hitCount});
    return text;
}

std::string GetDescription(const MstSkillElementRecord* element, int32_t hitCount, const QueryContext& context)
{
    // With neither additions nor overrides, the record is worded as it stands.
    return GetDescription(element, nullptr, nullptr, hitCount, context);
}

std::string GetDescription(const SkillElementData& element, int32_t hitCount, const QueryContext& context)
{
    // The two values are lent by address for the length of this call only.
    return GetDescription(
        element.GetSkillElementRecord(context), &element.AdditionalValue, &element.OverrideValue, hitCount, context);
}

std::string GetDescription(
    const List<Ref<const MstSkillElementRecord>>& elements, int32_t hitCount, const QueryContext& context)
{
    return Lines(elements, hitCount, context);
}

std::string GetDescription(const List<SkillElementData>& elements, int32_t hitCount, const QueryContext& context)
{
    return Lines(elements, hitCount, context);
}

std::string GetTargetParamText(const MstSkillElementRecord* element, const QueryContext& context)
{
    if (!element)
        return "";
    // A status takes precedence. Only an element without one is named after its attributions.
    if (element->TargetParam != MstCharaStatusTypeEnum::None)
        return GetDisplayName(element->TargetParam, context);
    const auto key = GetAttributionSetKeyId(element, context);
    // A key with an id below 1 counts as no attribution and gives an empty text.
    return key && key->Id >= 1 ? GetDisplayName(key, context) + context.Message(MstMessageTypeEnum::Resistance) : "";
}

std::string GetAddParamDescription(
    Effect effect, MstCharaStatusTypeEnum status, int64_t value, int64_t addValue, const QueryContext& context)
{
    const int64_t total = value + addValue;
    // Asked before the effect, so a status shown in per cent stays so even for an effect that
    // removes buffs.
    if (IsAddParamDescriptionRateValueType(status))
        return PercentText(total);
    if (effect != Effect::RemoveBuff && effect != Effect::RemoveDebuff && effect != Effect::SelfRemoveDebuff)
        return std::to_string(total);
    // For removals a base below 1 means all of them. The base is tested and not the total, so 0
    // with 1 added still reads as all, while 1 with 1 added reads as 2 pieces.
    return value < 1 ? context.Message(MstMessageTypeEnum::All)
                     : std::to_string(total) + context.Message(MstMessageTypeEnum::Piece);
}

bool IsAddParamDescriptionRateValueType(MstCharaStatusTypeEnum status)
{
    using enum MstCharaStatusTypeEnum;
    return status == Critical || status == CriticalDamage || status == Guard || status == GuardEffect
        || status == BarrierMaxRate || status == SpellRate;
}

List<SkillElementData> GetSkillElementDatas(const List<Ref<const MstSkillElementRecord>>& elements)
{
    auto datas = List<SkillElementData>::Empty();
    // Null entries are left out, so the result can be shorter than the input and positions may not
    // match. Only the id is set: there are no level additions or overrides.
    for (const auto& element : elements)
        if (element)
            datas.push_back({.SkillElementId = element->Id});
    return datas;
}

List<MstAttributionEnum> GetAttributionEnums(const List<SkillElementData>& elements, const MasterdataAccessor& master)
{
    auto attributions = List<MstAttributionEnum>::Empty();
    // Attributions keep the order in which they first appear: A, B, A gives A, B. Elements that
    // deal no damage don't contribute.
    for (const auto& element : elements)
        if (element.IsDamageElement(master))
            for (const MstAttributionEnum attribution : element.GetAttributions(master))
                if (std::find(attributions.begin(), attributions.end(), attribution) == attributions.end())
                    attributions.push_back(attribution);
    return attributions;
}

int64_t GetDamageBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other)
{
    // Only the rate is handed back. An AddValue on such an element has no effect here.
    return Sum(elements, owner, other, Effect::DamageBoost).RateValue;
}

int64_t GetCriticalBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other)
{
    const Boost boost = Sum(elements, owner, other, Effect::CriticalBoost);
    // Both halves share one unit here and become one figure: a rate of 500 and an added 200 give
    // 700.
    return boost.RateValue + boost.AddValue;
}

int64_t GetCriticalDamageBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other)
{
    const Boost boost = Sum(elements, owner, other, Effect::CriticalDamageBoost);
    return boost.RateValue + boost.AddValue;
}

int64_t GetAccuracyBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other)
{
    // Here the AddValue carries the boost, and the rate is ignored.
    return Sum(elements, owner, other, Effect::AccuracyBoost).AddValue;
}

int64_t GetTurnBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other)
{
    return Sum(elements, owner, other, Effect::TurnBoost).AddValue;
}

int64_t GetDefenseReflectionValue(const Elements& elements, const CombatantView* owner, const CombatantView* other)
{
    return Sum(elements, owner, other, Effect::DefenseReflection).RateValue;
}

Boost GetHealBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other,
    MstCharaStatusTypeEnum targetParam)
{
    // Both halves are returned, as the caller has to apply the rate and the flat amount
    // differently.
    return Sum(elements, owner, other, Effect::HealBoost, targetParam);
}

Boost GetBuffBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other,
    MstCharaStatusTypeEnum targetParam)
{
    return Sum(elements, owner, other, Effect::BuffBoost, targetParam);
}

Boost GetDebuffBoostValue(const Elements& elements, const CombatantView* owner, const CombatantView* other,
    MstCharaStatusTypeEnum targetParam)
{
    return Sum(elements, owner, other, Effect::DebuffBoost, targetParam);
}

Ref<const MstSkillEffectParamRecord> GetSkillParamEffectRecord(
    const MasterTable<MstSkillEffectParamRecord>& table, Effect effect)
{
    return FindBy(table, &MstSkillEffectParamRecord::Effect, effect);
}

Ref<const MstSkillSpellElementRecord> GetSkillSpellElementRecord(
    const MasterTable<MstSkillSpellElementRecord>& table, int64_t spellId)
{
    // Null while the table isn't loaded, so callers have to check the result.
    if (!table.IsLoaded())
        return nullptr;
    // Sorted by SubId so that a form's place doesn't depend on the order of the rows in the table.
    const auto forms = Sorted(table.GetSet(spellId), &MstSkillSpellElementRecord::SubId);
    std::vector<CommonWeightLottery> lots;
    // Each lot's id is the form's index, as the size is read before the lot is appended: the first
    // gets 0, the second 1.
    for (const auto& form : forms)
        lots.push_back({{int32_t(form->Weight)}, int64_t(lots.size())});
    // The id drawn is an index into forms, so forms must not be reordered or filtered after the
    // lots are made.
    return forms[size_t(LotteryUtil::WeightLottery(lots).Id)];
}

} // namespace App
