/*
 * Turns elements of skills and abilities into status effects on an entity, and shows the matching
 * words when the entity takes them. Skills and abilities are first brought into one common form,
 * the Change; EffectOf gives it its sign, and Give decides which kind of effect it becomes.
 * Effects from the start of a battle skip that path and are added as they come. Abilities are
 * announced last, once it is known whether the effect was taken.
 */
#include "battle/rules/attack/GiveStatusEffects.hpp"

#include "battle/rules/FlyTextData.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/battle/Might.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

namespace
{

// What a skill's element and one of an ability have in common.
struct Change
{
    // Kept apart from the values, because which sign a debuff needs depends on what it changes.
    // EffectOf settles it.
    bool IsDebuff = false;
    MstCharaStatusTypeEnum TargetParam{};
    // This and the next two fields are tested in the order StatusAilment, ProcType, Attributions,
    // and the first one set decides the effect. TargetParam is the fallback.
    MstStatusAilmentEnum StatusAilment{};
    MstProcTypeEnum ProcType{};
    List<MstAttributionEnum> Attributions;
    // RateValue is in raw hundredths, so 1'500 ends up as 15.00 in the effect.
    int64_t RateValue = 0, AddValue = 0, Turn = 0;
    // Stays null for a change that comes from a skill.
    Ref<AbilityElementData> Ability;
    std::string Name; // what a skill calls it; none has the general one

    bool IsOfParam() const { return TargetParam != MstCharaStatusTypeEnum::None; }
    // Values don't matter here: a change with a rate but nothing to apply it to still counts as
    // nothing.
    bool IsOfNothing() const
    {
        return !IsOfParam() && Attributions.empty() && StatusAilment == MstStatusAilmentEnum::None
            && ProcType == MstProcTypeEnum::None;
    }
};

// A debuff takes. Only for attributions it is the other way round: there a rate above 0 is damage.
StatusEffectData EffectOf(const Change& change, EntityStatus* sender)
{
    // A change that names both a parameter and attributions follows the rule for parameters.
    const bool isOfAttribution = !change.IsOfParam() && !change.Attributions.empty();
    // A debuff of Attack with 2'000 gives -20.00, a debuff of an attribution with 2'000 gives
    // +20.00, and buffs have the opposite signs.
    const int64_t sign = change.IsDebuff == isOfAttribution ? 1 : -1;
    return {.StatusType = change.TargetParam,
        .RateValue = FixedValueInt64::OfHundredths(sign * change.RateValue),
        .AddValue = change.IsOfParam() ? sign * change.AddValue : 0,
        .AbilityElementData = change.Ability,
        .Turn = change.Turn,
        .Sender = sender};
}

bool Give(EntityStatus& target, const StatusEffectData& effect, const std::string& what, FlyTextData::TextType worse)
{
    // An effect that the target refuses shows no words, so the player never reads of a change that
    // did not happen.
    if (!target.AddStatusEffectData(effect))
        return false;
    // The direction comes from the finished effect and not from IsDebuff. The type passed in by
    // the caller is used for a loss only.
    target.Show({.Text = what + (effect.IsUp() ? " UP" : " DOWN"),
        .Type = effect.IsUp() ? FlyTextData::TextType::Buff : worse,
        .AttributionEnum = effect.AttributionEnum});
    return true;
}

// Whether the last one was taken.
bool Give(EntityStatus& target, EntityStatus* sender, const Change& change)
{
    constexpr auto Debuff = FlyTextData::TextType::Debuff;
    const std::string resistance = Message::Get(MstMessageTypeEnum::Resistance);
    StatusEffectData effect = EffectOf(change, sender);
    // An ailment here means resistance to it and not the ailment itself; HitEffects::ChangeStatus
    // inflicts those.
    if (change.StatusAilment != MstStatusAilmentEnum::None)
    {
        effect.StatusAilmentEnum = change.StatusAilment;
        return Give(target, effect, GetDisplayName(change.StatusAilment) + resistance, Debuff);
    }
    if (change.ProcType != MstProcTypeEnum::None)
    {
        effect.ProcTypeEnum = change.ProcType;
        return Give(target, effect, GetDisplayName(change.ProcType) + resistance, Debuff);
    }
    if (change.Attributions.empty())
        return Give(target, effect, change.Name.empty() ? GetDisplayName(change.TargetParam) : change.Name, Debuff);

    bool isTaken = false;
    // Each attribution becomes an effect of its own with the same rate and turns, and gets its own
    // words. The one effect object is reused, with just its attribution replaced.
    for (const MstAttributionEnum attribution : change.Attributions)
    {
        effect.AttributionEnum = attribution;
        isTaken = Give(target, effect, change.Name.empty() ? GetDisplayName(attribution) + resistance : change.Name,
            FlyTextData::TextType::AttributionDown);
    }
    return isTaken;
}

// What always works from the beginning on needs no announcement.
bool IsSilent(const MstAbilityElementRecord& element, int64_t turn)
{
    // All the parts must hold together: a buff with a real condition, with a limited number of
    // turns or with no condition row at all is announced.
    const auto condition = GetConditionId(&element);
    return element.AbilityTrigger == MstAbilityTriggerEnum::StartBattle && element.Effect == MstAbilityEffectEnum::Buff
        && condition && condition->ConditionType == MstAbilityConditionTypeEnum::None && turn == -1;
}

} // namespace

void AddInitialStatusEffect(EntityStatus* target, const InitialStatusEffect& initial)
{
    // The values are taken with the sign they have, without EffectOf, and the effect has no
    // sender. Its words have the Buff type even if it lowers something.
    const StatusEffectData effect{.StatusType = initial.StatusType,
        .RateValue = FixedValueInt64::OfHundredths(initial.RateValue),
        .AddValue = initial.AddValue,
        .Turn = initial.Turn};
    if (target && target->AddStatusEffectData(effect))
        target->Show({.Text = effect.GetDescriptionParam(), .Type = FlyTextData::TextType::Buff});
}

void AddStatusEffectBySkillElement(EntityStatus& target, EntityStatus* sender, const SkillElementData& element)
{
    using enum MstSkillEffectEnum;
    const MstSkillEffectEnum effect = element.Effect();
    // The self-directed debuffs take the same sign as a plain one; who the target is was settled
    // by the caller.
    Change change{.IsDebuff = effect == Debuff || effect == SelfDebuff || effect == SelfDebuffByTarget,
        .TargetParam = element.TargetParam(),
        .StatusAilment = element.StatusAilment(),
        .ProcType = element.ProcTypeEnum(),
        .Attributions = element.GetAttributions(),
        .RateValue = element.RateValue(),
        .AddValue = element.AddValue(),
        .Turn = element.TurnNum(),
        .Name = element.GetTargetParamText()};
    // The rate of 10'000 replaces whatever the element had and arrives as 100.00. The words use
    // the skill's own name if it has one.
    if (change.IsOfNothing()) // it counts as a buff all the same
        change.IsDebuff = false, change.RateValue = 10'000;
    Give(target, sender, change);
}

// The ability and its record must both exist, since they are read without a test.
void AddStatusEffectByAbility(EntityStatus& target, EntityStatus* sender, const Ref<AbilityElementData>& ability)
{
    const auto row = ability->GetAbilityElementRecord();
    Change change{.IsDebuff = row->Effect == MstAbilityEffectEnum::Debuff,
        .TargetParam = row->TargetParam,
        .StatusAilment = row->StatusAilment,
        .ProcType = row->ProcType,
        .Attributions = ability->AttributionEnums(),
        .RateValue = ability->RateValue(),
        .AddValue = ability->AddValue(),
        .Turn = ability->Turn(),
        .Ability = ability};
    // Unlike a skill, an ability that changes nothing in particular gives an effect with a rate of
    // 0.
    if (change.IsOfNothing())
        change.RateValue = 0;
    bool isTaken = Give(target, sender, change);
    // Some ability effects cost accuracy as well. That is a second effect with a flat loss and the
    // same turns, and its outcome replaces the first one, so the announcement below depends on the
    // second.
    if (const int64_t accuracyDown = GetAccuracyDown(row->Effect); accuracyDown != 0)
        isTaken = Give(target,
            {.StatusType = MstCharaStatusTypeEnum::Accuracy,
                .AddValue = -accuracyDown,
                .AbilityElementData = ability,
                .Turn = change.Turn,
                .Sender = sender},
            GetDisplayName(MstCharaStatusTypeEnum::Accuracy), FlyTextData::TextType::AttributionDown);
    if (isTaken && !IsSilent(*row, change.Turn))
        Announce(*ability, sender);
}

void AddAbilityElement(EntityStatus* target, int64_t abilityElementId, int64_t turn)
{
    // Looking the id up first keeps elements without a record off the entity. Each call builds a
    // new element that carries just its id.
    if (target && Master().Get<MstAbilityElementRecord>().Get(abilityElementId))
        target->AddAdditionalAbility(
            {MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = abilityElementId}), turn});
}

std::string GetStatusEffectSprite(const StatusEffectData& effect, bool commonIcon)
{
    // Resistances to ailments and procs have no picture of their own here and end at the general
    // arrows below.
    const bool isPlain =
        effect.StatusAilmentEnum == MstStatusAilmentEnum::None && effect.ProcTypeEnum == MstProcTypeEnum::None;
    const bool hasAttribution = effect.AttributionEnum != MstAttributionEnum::None;
    // With commonIcon an attribution falls through to the general buff or debuff picture.
    if (isPlain && hasAttribution && !commonIcon)
        return GetSpriteContainerName(effect.AttributionEnum);
    if (isPlain && !hasAttribution)
    {
        if (effect.StatusType == MstCharaStatusTypeEnum::None)
            return "";
        // Attack and Defense are the two parameters with their own picture, the same one whether
        // they rise or fall.
        if (effect.StatusType == MstCharaStatusTypeEnum::Attack || effect.StatusType == MstCharaStatusTypeEnum::Defense)
            return GetSpriteContainerName(effect.StatusType);
    }
    return effect.IsUp() ? "340_Buff" : "350_Debuff";
}

} // namespace App
