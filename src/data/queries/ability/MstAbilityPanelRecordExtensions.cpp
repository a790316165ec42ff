/*
 * Turns an ability panel into text: its name, the name of what it holds, and what its levels give.
 * The functions branch on PanelType and lean on the helpers below, which pick a name format row or
 * walk from the panel to its skill or ability and on to the elements. The texts for raising a
 * panel take the player's own panels into account, while the level texts read one growing element
 * straight from the master data. Nothing is kept between calls, and the texts asked for with a
 * panel pointer are empty when it is null.
 */
#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"

#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/common/ElementTexts.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/user_data.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Type = MstAbilityPanelTypeEnum;

constexpr const char* SmallPercent = "<size=50%>%</size>";

List<Ref<AbilityPanelData>> PlayerPanels(const QueryContext& context)
{
    return FieldOf(context.User(), &UserData::AbilityPanels);
}

// A row must have the panel's type and also pass the caller's test, so callers state only what
// sets their row apart, such as the slot.
template <class F>
Ref<const MstAbilityPanelNameFormatRecord> FindFormat(const MasterdataAccessor& master, Type type, F&& isWanted)
{
    return master.Get<MstAbilityPanelNameFormatRecord>().Find(
        [&](const auto& row) { return row.PanelType == type && isWanted(row); });
}

std::string SkillPanelName(const MstAbilityPanelRecord& panel, const MasterdataAccessor& master)
{
    const auto ofSlot = [&](MstPlayerSkillSlotEnum slot)
    { return FindFormat(master, panel.PanelType, [slot](const auto& row) { return row.SkillSlot == slot; }); };
    // A row for the exact slot wins, and its text is returned as it stands, with nothing filled
    // in. A panel whose slot is None ends here too if the None row exists.
    if (const auto own = ofSlot(panel.SkillSlot))
        return own->DisplayNameFormat;
    // The None row serves the slots that have no row of their own. It is filled with the number
    // behind the slot's enum value, so slot value 2 passes 2.
    return Format(FieldOf(ofSlot(MstPlayerSkillSlotEnum::None), &MstAbilityPanelNameFormatRecord::DisplayNameFormat),
        {int32_t(panel.SkillSlot)});
}

std::string AbilityPanelName(const MstAbilityPanelRecord& panel, const MasterdataAccessor& master)
{
    const auto ofSlot = [&](int32_t slot)
    { return FindFormat(master, panel.PanelType, [slot](const auto& row) { return row.AbilitySlot == slot; }); };
    // The row for the panel's own slot takes the ability's name. A panel with slot 0 finds the
    // general row already here, so it is filled with the name and not with a number.
    if (const auto own = ofSlot(panel.AbilitySlot))
        return Format(own->DisplayNameFormat, {FieldOf(GetAbilityId(&panel, master), &MstAbilityRecord::DisplayName)});
    // Here the same general row takes the slot number instead: slot 3 without a row of its own
    // passes 3.
    return Format(FieldOf(ofSlot(0), &MstAbilityPanelNameFormatRecord::DisplayNameFormat), {panel.AbilitySlot});
}

// Only those elements that grow, one after the other.
std::string RaisedSkillText(
    const MstAbilityPanelRecord& panel, int64_t styleId, int32_t addLevel, const QueryContext& context)
{
    const auto skill = GetSkillId(&panel, context);
    const auto containers = GetSkillContainerRecords(skill, context);
    // Whether an element grows is noted on the skill's container and not on the element data, so
    // the two are matched by SkillElementId. One matching container with the flag set is enough.
    const auto grows = [&](const SkillElementData& element)
    {
        return std::any_of(containers.begin(), containers.end(), [&](const auto& container)
            { return container->LvEffectFlag == 1 && container->SkillElementId == element.SkillElementId; });
    };
    const int32_t hitCount = GetHitCount(skill, context, styleId);
    std::string text;
    // addLevel is the number of levels on top of what the player's panels already give. The
    // descriptions are joined without a separator, unlike the lines in RaisedAbilityText.
    for (const auto& element :
        GetSkillElements(skill, context, styleId, PlayerPanels(context), panel.SkillSlot, addLevel))
        if (grows(element))
            text += GetDescription(element, hitCount, context);
    return text;
}

std::string OpenedElementText(const MstAbilityPanelRecord& panel, int64_t styleId, const QueryContext& context)
{
    const auto skill = GetSkillId(&panel, context);
    // The first container with the wanted SubId decides. If none has it, the text is empty.
    for (const auto& container : GetSkillContainerRecords(skill, context))
        if (container->SubId == panel.SkillContainerOpenSubId)
            return GetDescription(GetSkillElementId(container, context), GetHitCount(skill, context, styleId), context);
    return "";
}

std::string RaisedAbilityText(
    const MstAbilityPanelRecord& panel, int64_t styleId, int32_t addLevel, const QueryContext& context)
{
    std::string text;
    // Elements without a text are skipped so that they leave no blank line. Every line that is
    // kept ends in a line break, the last one too.
    for (const auto& element :
        GetAbilityElementList(GetAbilityId(&panel, context), context, styleId, PlayerPanels(context), addLevel))
        if (const std::string line =
                GetFullText(element.GetAbilityElementRecord(context), element.AdditionalValue, context);
            !line.empty())
            text += line + "\n";
    return text;
}

// The first level is a thing of its own; nothing for the levels after it.
std::optional<std::string> FirstLevelText(int32_t level, const QueryContext& context)
{
    // From level 2 on the caller must work out the number itself. Level 1 gives the Acquired
    // message, and 0 or less the NonAcquired one.
    if (level > 1)
        return std::nullopt;
    return context.Message(level < 1 ? MstMessageTypeEnum::NonAcquired : MstMessageTypeEnum::Acquired);
}

} // namespace

// Stops at the first container that grows, in the order of the container list. A skill with
// several growing elements is thus represented by one, whereas RaisedSkillText describes them all.
Ref<const MstSkillElementRecord> GetSkillElement(const MstAbilityPanelRecord* panel, const MasterdataAccessor& master)
{
    for (const auto& container : GetSkillContainerRecords(GetSkillId(panel, master), master))
        if (container->LvEffectFlag == 1)
            return GetSkillElementId(container, master);
    return nullptr;
}

Ref<const MstAbilityElementRecord> GetAbilityElement(
    const MstAbilityPanelRecord* panel, const MasterdataAccessor& master)
{
    // The same rule as for skills: the first growing container stands for the whole ability, and
    // later ones do not count.
    for (const auto& container : GetAbilityContainer(GetAbilityId(panel, master), master))
        if (container->LvEffectFlag == 1)
            return GetElementId(container, master);
    return nullptr;
}

std::string GetPanelName(const MstAbilityPanelRecord* panel, const QueryContext& context)
{
    if (!panel)
        return "";
    switch (panel->PanelType)
    {
    case Type::SkillUp:
    case Type::SkillElementOpen: return SkillPanelName(*panel, context);
    case Type::StatusUp:
        // The test accepts any row, so all statuses share one format and differ only in the name
        // filled in.
        return Format(FindFormat(context, Type::StatusUp, [](const auto&) { return true; })->DisplayNameFormat,
            {GetDisplayName(panel->StatusType, context)});
    case Type::AbilityUp: return AbilityPanelName(*panel, context);
    default: return "";
    }
}

std::string GetInfoName(const MstAbilityPanelRecord* panel, const QueryContext& context)
{
    if (!panel)
        return "";
    switch (panel->PanelType)
    {
    case Type::SkillUp:
    case Type::SkillElementOpen: return FieldOf(GetSkillId(panel, context), &MstSkillRecord::DisplayName);
    case Type::AbilityUp:
        // Only a slot above 0 gives the bare name of the ability. Slot 0 goes through the name
        // format instead.
        return panel->AbilitySlot > 0 ? std::string(GetAbilityId(panel, context)->DisplayName)
                                      : GetPanelName(panel, context);
    case Type::StatusUp: return GetPanelName(panel, context);
    default: return "";
    }
}

std::string GetEffectText(const MstAbilityPanelRecord* panel, const QueryContext& context)
{
    if (!panel)
        return "";
    const std::string text =
        FieldOf(context.Master.Get<MstAbilityPanelEffectTextRecord>().Get(panel->PanelEffectTextId),
            &MstAbilityPanelEffectTextRecord::EffectText);
    // Only the status text is run through Format, with the panel's name as its argument. The
    // others are returned as stored.
    return panel->PanelType == Type::StatusUp ? Format(text, {GetPanelName(panel, context)}) : text;
}

std::string GetEffectText(const MstAbilityPanelRecord* panel, int64_t styleId, int32_t currentLevel, int32_t willLevel,
    const QueryContext& context)
{
    if (!panel)
        return "";
    switch (panel->PanelType)
    {
    // The skill needs the difference: from level 2 to 5 it is asked for 3 added levels.
    case Type::SkillUp: return RaisedSkillText(*panel, styleId, willLevel - currentLevel, context);
    case Type::SkillElementOpen: return OpenedElementText(*panel, styleId, context);
    case Type::StatusUp:
        // A status shows its whole value at the new level, not the gain. The level is raised to at
        // least 1, or a preview at 0 would show the NonAcquired message in place of a number.
        return GetDisplayName(panel->StatusType, context) + " "
            + GetStatusEffectText(*panel, std::max(willLevel, 1), context);
    case Type::AbilityUp:
        // Below level 1 the ability is shown with one level added, otherwise with the difference:
        // from 2 to 3 adds 1.
        return RaisedAbilityText(*panel, styleId, willLevel < 1 ? 1 : willLevel - currentLevel, context);
    default: return "";
    }
}

std::string GetStatusEffectText(const MstAbilityPanelRecord& panel, int32_t level, const QueryContext& context)
{
    // The value grows in a straight line from level 1: a StatusAddValue of 30 gives 120 at level
    // 4.
    return level < 1 ? context.Message(MstMessageTypeEnum::NonAcquired)
                     : GetEffectParamText(panel.StatusType, panel.StatusAddValue * level);
}

std::string GetSkillEffectText(const MstAbilityPanelRecord& panel, int32_t level, const QueryContext& context)
{
    if (const auto text = FirstLevelText(level, context))
        return *text;
    const auto element = GetSkillElement(&panel, context);
    if (!element)
        return "+";
    // Counts only the growth after the first level, so an LvAddValue of 50 gives 150 at level 4.
    // FirstLevelText has dealt with level 1 and below.
    const int64_t added = element->LvAddValue * (level - 1);
    if (element->LvEffect == MstSkillLvEffectEnum::Lottery)
        return "+" + std::to_string(added);
    // AddValue is tested before RateValue, so an element with both is worded by its added value.
    if (element->LvEffect == MstSkillLvEffectEnum::Value && element->AddValue > 0)
        return "+" + GetAddParamDescription(element->Effect, element->TargetParam, 0, added, context);
    if (element->LvEffect == MstSkillLvEffectEnum::Value && element->RateValue > 0)
        return "+" + DecimalText(added) + SmallPercent;
    // A bare plus sign remains when the element grows in a way that has no number to show here.
    return "+";
}

std::string GetAbilityEffectText(const MstAbilityPanelRecord& panel, int32_t level, const QueryContext& context)
{
    if (const auto text = FirstLevelText(level, context))
        return *text;
    const auto element = GetAbilityElement(&panel, context);
    if (!element)
        return "+";
    // Unlike the skill text this includes the base. With AddValue 0, RateValue 500 and LvAddValue
    // 100, level 3 gives 500 + 200 = 700.
    const int64_t value = std::max(element->AddValue, element->RateValue) + element->LvAddValue * (level - 1);
    switch (element->LvEffect)
    {
    case MstAbilityLvEffectEnum::None: return "";
    case MstAbilityLvEffectEnum::Value:
        if (element->AddValue < 1 && element->RateValue < 1)
            return "+";
        // A plain number needs an AddValue of at least 1 on a parameter that is not shown in per
        // cent. Everything else that gets here is written with the percent sign.
        return element->AddValue >= 1 && !IsRateValueForAddTargetParam(*element)
            ? "+" + std::to_string(value)
            : "+" + DecimalText(value) + SmallPercent;
    default: return "+" + std::to_string(value);
    }
}

} // namespace App
