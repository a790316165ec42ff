/*
 * Answers questions about a skill as a whole: what it consists of, how it reads, what it costs,
 * how strong it is, and whether and on whom it can be used. A skill's elements are reached through
 * its container rows, either as bare records or as SkillElementData with level bonuses, and many
 * of the other queries build on these lists. GetDamageRate is different and takes the elements
 * from the attacker. GetSkillStatus runs the checks on the user one after another, while
 * IsValidTarget judges a single target. Both work outside a battle too, as BattleView::Current may
 * be null.
 */
#include "data/queries/skill/MstSkillRecordExtensions.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/common/ElementTexts.hpp"
#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Effect = MstSkillEffectEnum;

constexpr int64_t Full = 10'000; // rates are per ten thousand

// Turns a rate into a percentage, 12,500 into 125.00, which is why products with it are divided by
// 100 afterwards.
FixedValueInt64 Rate(int64_t rate) { return FixedValueInt64::OfHundredths(rate); }

// What abilities add to the skill in this slot.
int64_t SlotRate(const MstSkillRecord& skill, const CombatantView& attacker, const MasterdataAccessor& master)
{
    const auto boostOf = [](MstPlayerSkillSlotEnum slot)
    {
        switch (slot)
        {
        case MstPlayerSkillSlotEnum::Slot1: return MstAbilityEffectEnum::SkillBoost1;
        case MstPlayerSkillSlotEnum::Slot2: return MstAbilityEffectEnum::SkillBoost2;
        case MstPlayerSkillSlotEnum::Slot3: return MstAbilityEffectEnum::SkillBoost3;
        default: return MstAbilityEffectEnum::Invalid;
        }
    };
    // A skill outside the three slots gets no boost, and its rate stays at Full.
    const MstAbilityEffectEnum boost = boostOf(attacker.GetSkillSlotEnum(skill));
    // Starting from Full leaves the damage unchanged when no ability applies. Boosts add up and
    // don't multiply: 500 and 1000 give 11,500.
    int64_t rate = Full;
    if (boost != MstAbilityEffectEnum::Invalid)
        for (const auto& data : attacker.GetAbilityElementDatas())
            if (const auto element = data.GetAbilityElementRecord(master); element && element->Effect == boost)
                rate += element->RateValue;
    return rate;
}

// One field of every row of a set.
template <class T>
List<int64_t> Column(const MasterdataAccessor& master, int64_t setId, int64_t T::* field)
{
    // T follows from the member pointer, so the field passed in also decides which table is read.
    auto column = List<int64_t>::Empty();
    for (const T& row : master.Get<T>().Each(setId))
        column.push_back(row.*field);
    return column;
}

std::string BurstSlashText(const MstSkillRecord& skill, const QueryContext& context)
{
    // Null unless the skill's special type is a burst slash, so other skills add no text.
    const auto burst = GetSkillBurstSlashRecord(&skill, context);
    if (!burst)
        return "";
    return context.Message(
        MstMessageTypeEnum::BurstSlashText, {PercentText(burst->NormalRateValue), PercentText(burst->GoodRateValue)});
}

} // namespace

std::string GetDisplayName(const MasterTable<MstSkillRecord>& table, int64_t skillId)
{
    return FieldOf(table.Get(skillId), &MstSkillRecord::DisplayName);
}

AttackArea GetAttackArea(const MstSkillRecord* skill)
{
    return IsSingleAttack(skill) ? AttackArea::Single : AttackArea::Multiple;
}

MstSkillTargetEnum GetTargetEnum(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    // The target is kept with the container key and not in the skill's own row.
    return FieldOf(GetContainerKeyId(skill, master), &MstSkillContainerKeyRecord::Target);
}

int64_t GetSpellId(const MstSkillRecord* skill)
{
    // SpecialId is shared by several special types and means nothing without SpecialType. Read it
    // through this or GetBurstSlashId, where 0 says that the skill is of another type.
    return skill && skill->SpecialType == MstSkillSpecialTypeEnum::Spell ? skill->SpecialId : 0;
}

int64_t GetBurstSlashId(const MstSkillRecord* skill)
{
    return skill && skill->SpecialType == MstSkillSpecialTypeEnum::BurstSlash ? skill->SpecialId : 0;
}

Ref<const MstSkillSpellRecord> GetSkillSpellRecord(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    const int64_t id = GetSpellId(skill);
    // An id of 0 stands for "no spell" and is never looked up.
    return id != 0 ? master.Get<MstSkillSpellRecord>().Get(id) : nullptr;
}

Ref<const MstSkillBurstSlashRecord> GetSkillBurstSlashRecord(
    const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    const int64_t id = GetBurstSlashId(skill);
    return id != 0 ? master.Get<MstSkillBurstSlashRecord>().Get(id) : nullptr;
}

List<Ref<const MstSkillContainerRecord>> GetSkillContainerRecords(
    const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    // A null skill gives an empty list, which lets GetSkillElements and what builds on it take
    // null as well.
    return skill ? master.Get<MstSkillContainerRecord>().GetSet(skill->ContainerKeyId)
                 : List<Ref<const MstSkillContainerRecord>>::Empty();
}

List<Ref<const MstSkillElementRecord>> GetSkillElements(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    auto elements = List<Ref<const MstSkillElementRecord>>::Empty();
    // Containers whose element isn't found are passed over, so positions in the result may differ
    // from those of the containers.
    for (const auto& container : GetSkillContainerRecords(skill, master))
        if (auto element = GetSkillElementId(container, master))
            elements.push_back(std::move(element));
    return elements;
}

List<SkillElementData> GetSkillElementDatas(
    const MstSkillRecord* skill, const MasterdataAccessor& master, int64_t level)
{
    if (!skill)
        return {};
    auto datas = List<SkillElementData>::Empty();
    for (const auto& container : GetSkillContainerRecords(skill, master))
    {
        // Unlike in the list of records above, the element is required here and not passed over.
        const auto element = GetRequired(master.Get<MstSkillElementRecord>(), container->SkillElementId);
        SkillElementData data{.SkillElementId = element->Id};
        // Only a container flagged for it grows with the level. The others keep additions of zero
        // at any level.
        if (container->LvEffectFlag != 0)
            data.AdditionalValue = GetLevelBonus(*element, level);
        datas.push_back(data);
    }
    return datas;
}

List<SkillElementData> GetSkillElements(const MstSkillRecord* skill, const QueryContext& context, int64_t styleId,
    const List<Ref<AbilityPanelData>>& abilityPanels, MstPlayerSkillSlotEnum skillSlot, int32_t addLevel)
{
    // If there is a panel set for this skill and style, it supplies the elements and the skill's
    // own containers aren't read.
    if (const auto panel = AbilityPanelUtil::GetAbilityPanelSetRecord(skill, styleId, context))
        return AbilityPanelUtil::GetSkillElementDatas(panel, context, styleId, abilityPanels, addLevel);
    const auto style = context.Master.Get<MstPlayerStyleRecord>().Get(styleId);
    // The panels still raise the level of the skill in this slot: a panel level of 3 and an
    // addLevel of 2 make 5.
    const int32_t level = AbilityPanelUtil::GetPanelLevelBySkillSlot(style, skillSlot, abilityPanels, context);
    return GetSkillElementDatas(skill, context, addLevel + level);
}

// Adds up the plain rates of the records, without levels, boosts or conditions.
int64_t GetTotalDamageRate(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    int64_t rate = 0;
    for (const auto& element : GetSkillElements(skill, master))
        if (element->Effect == Effect::Damage)
            rate += element->RateValue;
    return rate;
}

bool IsDamageSkill(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    // Goes by the total, so a skill whose damage elements all have a rate of 0 doesn't count as a
    // damage skill.
    return GetTotalDamageRate(skill, master) > 0;
}

bool IsBlow(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    constexpr Effect Blows[] = {Effect::Blow1, Effect::Blow2, Effect::Blow3, Effect::ForcedBlow, Effect::Attract1,
        Effect::Attract2, Effect::Attract3, Effect::Gather1, Effect::Gather2, Effect::Gather3};
    // Kept in a variable because begin and end must belong to the same list, and each call would
    // build a new one.
    const auto elements = GetSkillElements(skill, master);
    return std::any_of(elements.begin(), elements.end(), [&](const auto& element)
        { return std::find(std::begin(Blows), std::end(Blows), element->Effect) != std::end(Blows); });
}

List<MstAttributionEnum> GetAttributionEnums(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    // Takes every element, damaging or not, and keeps repeats. The overload for SkillElementData
    // keeps only those of damage, each once.
    List<MstAttributionEnum> attributions;
    for (const auto& element : GetSkillElements(skill, master))
        for (const MstAttributionEnum attribution : GetAttributions(element, master))
            attributions.push_back(attribution);
    return attributions;
}

int32_t GetHitCount(const MstSkillRecord* skill, const MasterdataAccessor& master, int64_t styleId)
{
    // A null skill has no damage and leaves here, which is why it can be dereferenced below.
    if (!IsDamageSkill(skill, master))
        return 0;
    // Without a common motion the hits depend on the style's own motion for this category. Only in
    // this case does styleId matter.
    if (skill->MotionPlayerCommon < 1)
        return GetHitCount(master.Get<MstPlayerStyleRecord>().Get(styleId), master, skill->MotionExtraCategoryId);
    const auto motion = GetMotionPlayerCommon(skill, master);
    return motion ? GetHitCount(*motion) : 0;
}

std::string GetAreaText(const MstSkillRecord* skill, const QueryContext& context)
{
    constexpr int64_t LastShownCategory = 5;
    if (!skill || IsSingleAttack(skill))
        return "";
    const auto key = GetContainerKeyId(skill, context);
    const auto category = key ? context.Master.Get<MstSkillCategoryRecord>().Get(key->CategoryId) : nullptr;
    // Categories beyond the last shown one are left out on purpose, just like an unknown category.
    if (!category || category->Id > LastShownCategory)
        return "";
    // Ends its own line, so callers can put further text straight after it.
    return context.Message(MstMessageTypeEnum::Area) + category->DisplayName + "\n";
}

std::string GetDescription(const MstSkillRecord* skill, const QueryContext& context, int64_t styleId,
    const List<Ref<AbilityPanelData>>& abilityPanels, MstPlayerSkillSlotEnum skillSlot, int32_t addLevel)
{
    if (!skill)
        return "";
    // These carry levels and panels, while the hit count below comes from the skill's records and
    // motions.
    const auto elements = GetSkillElements(skill, context, styleId, abilityPanels, skillSlot, addLevel);
    const int32_t hitCount = GetHitCount(skill, context, styleId);
    const auto lineOf = [&](const SkillElementData& element)
    {
        // The line end is added only to a line that says something, which avoids gaps in the text.
        const std::string line = GetDescription(element, hitCount, context);
        return line.empty() ? line : line + "\n";
    };

    std::string text = GetAreaText(skill, context);
    // The first element is written apart from the rest because the attributions and the condition
    // of use belong directly below it.
    if (!elements.empty())
        text += lineOf(elements[0]);
    if (styleId > 0)
    {
        // Only attributions that differ from the style's weapon are listed. Without a style there
        // is nothing to compare with, and none are shown.
        const auto own = GetWeaponAttribution(context.Master.Get<MstPlayerStyleRecord>().Get(styleId), context);
        for (const MstAttributionEnum attribution : GetAttributionEnums(elements, context))
            if (attribution != own)
                text += "<" + GetDisplayName(attribution, context) + ">\n";
    }
    // A condition with an id of 0 counts as none, so no empty line about it is written.
    if (const auto condition = GetConditionId(skill, context); condition && condition->Id > 0)
        text += context.Message(MstMessageTypeEnum::UseCondition, {GetText(condition, context)}) + "\n";
    // Starts at 1, as the first element already stands above.
    for (size_t i = 1; i < elements.size(); ++i)
        text += lineOf(elements[i]);
    return text + BurstSlashText(*skill, context);
}

std::string GetDescriptionEnemy(const MstSkillRecord* skill, const QueryContext& context)
{
    // The hit count of 0 keeps the number of hits out. Attributions, the condition of use and
    // burst slash rates aren't listed here.
    return GetAreaText(skill, context) + GetDescription(GetSkillElements(skill, context), 0, context);
}

int64_t GetDamageRate(const MstSkillRecord& skill, const CombatantView* attacker, const CombatantView* target,
    const MasterdataAccessor& master)
{
    if (!attacker || !target)
        return 0;
    // The attacker's own list is used and not the master data. If it is absent, that is an error
    // and not a rate of 0.
    const auto elements = attacker->GetSkillElements(skill);
    if (elements.IsAbsent())
        throw RuleError("a skill is rated for somebody who doesn't have it");

    // Collected in a pass of its own, because a boost applies to the damage elements before it as
    // well as to those after it.
    int64_t boost = 0;
    for (const auto& element : elements)
        if (element.Effect(master) == Effect::DamageBoost
            && IsValid(element.GetSkillElementRecord(master), attacker, target, master))
            boost += element.RateValue(master);

    const int64_t slotRate = SlotRate(skill, *attacker, master);
    const auto penetrations = attacker->GetPenetrations();
    int64_t result = 0;
    for (const auto& element : elements)
    {
        if (element.Effect(master) != Effect::Damage)
            continue;
        // The boost is added to every damage element and the slot's rate applied to the sum: a
        // boost of 1000 on a rate of 9000 with a slot rate of 12,000 gives 12,000.
        const int64_t boosted = int64_t((boost + element.RateValue(master)) * Rate(slotRate) / 100.0f);
        auto attributions = GetAttributions(element.GetSkillElementRecord(master), master);
        // The attacker's own attribution counts for each element, along with those the element
        // brings.
        attributions.push_back(attacker->GetAttribution());
        const int64_t resist = target->GetResistRate(attributions, penetrations);
        // The target's rate is added to Full, so a negative one lowers the damage: 12,000 at -2000
        // becomes 9600. The sum is cut to a whole number after each element.
        result = int64_t(result + boosted * Rate(Full + resist) / 100.0f);
    }
    return result;
}

int32_t GetCost(const MstSkillRecord& skill, const CombatantView& user, const MasterdataAccessor& master)
{
    if (!user.IsStatusAilment(MstStatusAilmentEnum::Curse))
        return skill.Cost;
    // The ailment adds a flat amount to the cost: 3 with a parameter of 2 becomes 5.
    const auto curse = GetRecord(master.Get<MstStatusAilmentParamRecord>(), MstStatusAilmentEnum::Curse);
    return skill.Cost + int32_t(FieldOf(curse, &MstStatusAilmentParamRecord::Param));
}

SkillStatus GetSkillStatus(const MstSkillRecord& skill, const CombatantView& user, const MasterdataAccessor& master)
{
    const bool isForOthers = GetTargetEnum(&skill, master) == MstSkillTargetEnum::OwnSideExcludeSelf;
    // Outside a battle nobody counts as alone, since there is no group to count.
    const bool isAlone = BattleView::Current && BattleView::Current->GetEntityNumByGroup(user.Group()) == 1;
    // A skill for the others on the user's side has nobody to work on when the user is alone. The
    // first check that fails decides the status, so this one hides all those below.
    if ((isForOthers && isAlone) || user.IsSkipTurn())
        return SkillStatus::CannotActivate;
    if (skill.TriggerType == MstSkillTriggerTypeEnum::OverDrive && !user.IsOverDriveReady())
        return SkillStatus::NotEnoughOverDrive;
    // Only the player's side pays with points and maximum hit points. Other groups skip both
    // checks.
    if (user.Group() == ActorGroup::Player)
    {
        // Compared with GetCost and not with the record's Cost, so that a curse counts here too.
        if (user.CurrentBp() < GetCost(skill, user, master))
            return SkillStatus::NotEnoughBp;
        // The penalty may not reach the whole of the maximum: 7000 with a cost of 3000 is refused,
        // with 2999 it passes.
        if (user.GetMaxHpPenaltyRatio() + skill.HpCost >= Full)
            return SkillStatus::NotEnoughMaxHp;
    }
    // Judged against the target locked on to. If there is none, conditions about the other side
    // hold.
    return IsValid(&skill, &user, user.LockOnTarget(), master) ? SkillStatus::Valid : SkillStatus::NotCondition;
}

bool IsValid(const MstSkillRecord* skill, const CombatantView* owner, const CombatantView* other,
    const MasterdataAccessor& master)
{
    // Covers the condition of the skill itself. Those of its elements are judged one by one
    // elsewhere and don't stop its use.
    return IsValid(GetConditionId(skill, master), owner, other, master);
}

bool IsValidTarget(const MstSkillRecord* skill, const CombatantView* attacker, const CombatantView* target,
    bool isLockOnTarget, const MasterdataAccessor& master)
{
    const auto key = GetContainerKeyId(skill, master);
    if (!attacker || !target || !key)
        return false;
    // Objects decide for themselves and must be asked first, as the comparison of groups below
    // isn't meant for them.
    if (target->IsObject())
        return target->IsValidTarget(*attacker, key->Target);
    const bool isOwnSide = attacker->Group() == target->Group();
    switch (key->Target)
    {
    case MstSkillTargetEnum::Invalid: return false;
    case MstSkillTargetEnum::All: return true;
    case MstSkillTargetEnum::Self: return target == attacker;
    case MstSkillTargetEnum::OwnSide: return isOwnSide;
    case MstSkillTargetEnum::OwnSideExcludeSelf: return isOwnSide && target != attacker;
    case MstSkillTargetEnum::OtherSide:
        // While locking on, this ailment leaves its sender as the only target. It is asked before
        // Berserker and so wins when both are present. Without isLockOnTarget neither restricts
        // anything.
        if (isLockOnTarget && attacker->IsStatusAilment(MstStatusAilmentEnum::Attention))
            return target == attacker->SenderOf(MstStatusAilmentEnum::Attention);
        if (isLockOnTarget && attacker->IsStatusAilment(MstStatusAilmentEnum::Berserker))
            return target == attacker->NearestEnemy();
        return !isOwnSide;
    // Goes by the target alone and doesn't compare sides.
    case MstSkillTargetEnum::Boss: return target->IsBoss();
    }
    throw RuleError("a skill has targets of an unknown kind");
}

int32_t GetSkillExpansion(const MstSkillRecord* skill, const CombatantView* owner, const CombatantView* other,
    const MasterdataAccessor& master)
{
    int32_t expansion = FieldOf(GetShapeId(skill, master), &MstSkillShapeRecord::Expansion);
    // Each valid change of shape adds to the shape's own expansion: 1 with changes of 1 and 2
    // gives 4. The values are those of the records, without level bonuses.
    for (const auto& element : GetSkillElements(skill, master))
        if (element->Effect == Effect::SkillShapeChange && IsValid(element, owner, other, master))
            expansion += int32_t(element->AddValue);
    return expansion;
}

float GetRangeDistance(const MstSkillRecord& skill, int32_t expansion)
{
    constexpr float Inside = 0.5f; // so that the target stands well within the area
    // There is a limit only for a skill with a position offset during a battle. In other cases the
    // distance is 0.
    const auto limit = skill.PositionOffset != 0 && BattleView::Current
        ? BattleView::Current->GetLocalLimitPos(skill, int32_t(skill.PositionOffset), expansion)
        : std::nullopt;
    // A limit at a length of 3 gives a distance of 2.5.
    return limit ? limit->Length() - Inside : 0;
}

std::map<int64_t, SkillVfxTagParam> GetVfxTagTable(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    std::map<int64_t, SkillVfxTagParam> tags;
    // If two rows share a tag, the one read later replaces the earlier.
    if (skill)
        for (const auto& row : master.Get<MstSkillVfxTagRecord>().Each(skill->VfxTagId))
            tags[row.VfxTagId] = {row.VfxId, row.Scale};
    return tags;
}

std::map<int64_t, int64_t> GetSeTagTable(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    std::map<int64_t, int64_t> tags;
    // Null gives an empty table, and a repeated tag keeps its last row, as with the effects above.
    if (skill)
        for (const auto& row : master.Get<MstSkillSeTagRecord>().Each(skill->SeTagId))
            tags[row.SeTagId] = row.SeId;
    return tags;
}

List<int64_t> GetVfxIds(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    // One id per row, repeats included, whereas GetVfxTagTable holds one entry per tag.
    return skill ? Column(master, skill->VfxTagId, &MstSkillVfxTagRecord::VfxId) : List<int64_t>();
}

List<int64_t> GetSeIds(const MstSkillRecord* skill, const MasterdataAccessor& master)
{
    return skill ? Column(master, skill->SeTagId, &MstSkillSeTagRecord::SeId) : List<int64_t>();
}

} // namespace App
