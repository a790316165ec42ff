/*
 * Builds the list of skills that a style has in its slots, and searches such a list by slot or by
 * skill. Both builders walk the ability panels through SkillsOfPanels and differ in which panels
 * they accept and how they make the elements. GetSkillList then lets the evolutions of a spirit
 * replace skills in slots that are already filled. The searches expect at most one entry for a
 * slot, which the builders ensure.
 */
#include "data/queries/style/ClientSkillData.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"

#include <algorithm>

namespace App
{

namespace
{

using SkillList = ClientSkillData::SkillList;

// The pointer leads into the list itself, so it holds only while the list lives and isn't changed.
template <class F>
const std::pair<MstPlayerSkillSlotEnum, ClientSkillRecord>* FindEntry(const SkillList& list, F&& isWanted)
{
    const auto found = std::find_if(list.begin(), list.end(), isWanted);
    return found == list.end() ? nullptr : &*found;
}

const auto* FindSlot(const SkillList& list, MstPlayerSkillSlotEnum slot)
{
    return FindEntry(list, [slot](const auto& entry) { return entry.first == slot; });
}

// The first panel of each slot that `isTaken` lets pass.
template <class F, class G>
SkillList SkillsOfPanels(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master, F&& isTaken, G&& elementsOf)
{
    auto list = SkillList::Empty();
    for (const auto& set : AbilityPanelUtil::GetAllAbilityPanelSetRecords(style, master))
    {
        const auto panel = GetPanelId(set, master);
        // A panel that isTaken refuses doesn't claim its slot, so a later panel for the same slot
        // can still fill it. Once a slot is filled, later panels for it are skipped whatever their
        // level.
        if (!panel || panel->PanelType != MstAbilityPanelTypeEnum::SkillUp || FindSlot(list, panel->SkillSlot)
            || !isTaken(*set))
            continue;
        const auto skill = GetSkillId(panel, master);
        list.push_back({panel->SkillSlot, {skill, elementsOf(skill, panel->SkillSlot)}});
    }
    return list;
}

bool IsFree(const MstAbilityPanelSetRecord& set) { return set.CondId < 1 && set.LinkPanelId < 1; }

} // namespace

bool ClientSkillRecord::IsReleased() const
{
    return std::any_of(SkillElementDatas.begin(), SkillElementDatas.end(),
        [](const SkillElementData& element) { return element.IsReleased; });
}

SkillList ClientSkillData::GetSkillList(int64_t styleId, const SpiritData* spirit,
    const List<Ref<AbilityPanelData>>& abilityPanels, bool isContainUnLock, bool disableSpiritSkill,
    const MasterdataAccessor& master)
{
    const auto isTaken = [&](const MstAbilityPanelSetRecord& set)
    {
        // A panel at level 0 gets in only if isContainUnLock is set and it has neither a condition
        // nor a linked panel.
        return AbilityPanelUtil::GetPanelLevel(&set, styleId, abilityPanels, master) >= 1
            || (isContainUnLock && IsFree(set));
    };
    const auto elementsOf = [&](const MstSkillRecord* skill, MstPlayerSkillSlotEnum slot)
    { return GetSkillElements(skill, master, styleId, abilityPanels, slot, 0); };
    SkillList list = SkillsOfPanels(master.Get<MstPlayerStyleRecord>().Get(styleId), master, isTaken, elementsOf);
    if (!spirit || disableSpiritSkill)
        return list;

    for (const auto& evolution : GetEvolutionRecord(master.Get<MstSpiritRecord>().Get(spirit->SpiritId), master))
    {
        // With an EvolutionCnt of 2, steps 1 and 2 count and step 3 doesn't. If several of them
        // name the same slot, the last one in the order of the records stays, as each replaces the
        // one before.
        const auto skill = evolution->Step <= spirit->EvolutionCnt ? GetSkillId(evolution, master) : nullptr;
        if (!skill || !FindSlot(list, evolution->SkillSlot))
            continue; // it only takes the place of another
        // The old entry has to go first to keep one entry per slot. The new one lands at the end,
        // so the list is no longer in the order of the panels.
        std::erase_if(list, [&](const auto& entry) { return entry.first == evolution->SkillSlot; });
        list.push_back({evolution->SkillSlot, {skill, elementsOf(skill, evolution->SkillSlot), evolution->Id}});
    }
    return list;
}

SkillList ClientSkillData::GetDefaultSkillList(int64_t styleId, const MasterdataAccessor& master)
{
    return SkillsOfPanels(master.Get<MstPlayerStyleRecord>().Get(styleId), master, IsFree,
        [&](const MstSkillRecord* skill, MstPlayerSkillSlotEnum)
        { return GetSkillElementDatas(GetSkillElements(skill, master)); });
}

const ClientSkillRecord* ClientSkillData::GetSkillRecord(MstPlayerSkillSlotEnum slot) const
{
    const auto* entry = FindSlot(ClientSkillRecords, slot);
    return entry ? &entry->second : nullptr;
}

const ClientSkillRecord* ClientSkillData::GetSkillRecord(int64_t skillId) const
{
    // A skill that isn't in the list becomes slot None, which finds nothing as long as no entry is
    // stored under None.
    return GetSkillRecord(GetSkillSlotEnum(skillId));
}

MstPlayerSkillSlotEnum ClientSkillData::GetSkillSlotEnum(int64_t skillId) const
{
    // An entry can be without a skill, because SkillsOfPanels adds it unchecked, so the row is
    // tested before its Id is read. If a skill sits in two slots, the first entry counts.
    const auto* entry = FindEntry(ClientSkillRecords,
        [skillId](const auto& one) { return one.second.SkillRecord && one.second.SkillRecord->Id == skillId; });
    return entry ? entry->first : MstPlayerSkillSlotEnum::None;
}

} // namespace App
