/*
 * Shows the skill that a spirit brings by evolving, with its cost and attributes once it is open,
 * or a lock before that. GetSkillEvolution picks the evolution, Initialize fills the widget from
 * it, and ShowAttributions runs only for an open skill. The record and slot kept by Initialize are
 * what a tap passes on.
 */
#include "kit/panels/SpiritSkillItem.hpp"

#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/battle.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SpiritSkillItem)

Ref<const MstSpiritEvolutionRecord> GetSkillEvolution(const SpiritData* spirit)
{
    const auto evolutions = GetEvolutionRecord(GetSpiritRecord(spirit), Master());
    // Evolutions may bring something other than a skill; those have no SkillId above 0 and are
    // passed over.
    const auto found = std::ranges::find_if(evolutions, [](const auto& evolution) { return evolution->SkillId > 0; });
    return found == evolutions.end() ? nullptr : *found;
}

void SpiritSkillItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_skillButton, _skillNameText, _bpNumText, _skillIcon, _nullBp, _nullLock));
    fields.BindOptional(NAMED(_attributionIcon1, _attributionIcon2));
}

void SpiritSkillItem::WhenCreated()
{
    const auto tell = [this]
    {
        // Until Initialize has found a skill with a real slot, a tap tells nobody.
        if (_skillRecord && _skillSlot != MstPlayerSkillSlotEnum::None)
            OnTap(_skillRecord, _skillSlot);
    };
    UIUtil::AddListener(_skillButton, {this, tell});
}

void SpiritSkillItem::Initialize(const SpiritData* spirit, bool isForceOpen)
{
    const auto evolution = GetSkillEvolution(spirit);
    _skillRecord = evolution ? Master().Get<MstSkillRecord>().Get(evolution->SkillId) : nullptr;
    UIUtil::SetDisplay(this, bool(_skillRecord));
    if (!_skillRecord)
        return;
    _skillSlot = evolution->SkillSlot;
    // With Step 3, a spirit evolved twice is locked and one evolved three times is open.
    // isForceOpen shows the skill as open whatever the count.
    const bool isOpen = isForceOpen || spirit->EvolutionCnt >= evolution->Step;
    UIUtil::SetText(_skillNameText, _skillRecord->DisplayName);
    _skillIcon->Initialize({.SkillRecord = _skillRecord});
    // The lock and the cost take turns: exactly one of these two objects is on.
    UIUtil::SetDisplay(_nullLock, !isOpen);
    UIUtil::SetDisplay(_nullBp, isOpen);
    UIUtil::SetText(_bpNumText, std::to_string(_skillRecord->Cost));
    UIUtil::SetButtonInteractable(_skillButton, isOpen);
    // Both go off first, so a locked skill, or one with fewer attributes than the last one shown,
    // keeps no old icon.
    UIUtil::SetDisplay(_attributionIcon1, false);
    UIUtil::SetDisplay(_attributionIcon2, false);
    if (isOpen)
        ShowAttributions();
}

void SpiritSkillItem::ShowAttributions()
{
    auto attributions = GetAttributionEnums(_skillRecord, Master());
    std::erase(attributions, MstAttributionEnum::None);
    // Moves on only when an icon is filled. If the first icon is not bound, the second gets the
    // first attribute; attributes beyond the icons are left out.
    size_t next = 0;
    for (const auto& icon : {_attributionIcon1, _attributionIcon2})
        if (icon && next < attributions.size())
        {
            UIUtil::SetDisplay(icon, true);
            icon->Initialize(attributions[next++]);
        }
}

} // namespace App
