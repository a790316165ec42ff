#pragma once
#include "data/queries/skill/SkillElementData.hpp"
#include "records/master/common_names.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/gear_names.hpp"

#include <utility>

namespace App
{

// A skill in its slot, with its elements as the player has raised them.
struct ClientSkillRecord
{
    Ref<const MstSkillRecord> SkillRecord;
    List<SkillElementData> SkillElementDatas;
    int64_t SpiritId = 0; // of the spirit that has put it there

    bool IsReleased() const; // whether a panel has opened any element
};

// The skills of a member of a party: those of the panels, and what its spirit puts in their place.
struct ClientSkillData
{
    using SkillList = List<std::pair<MstPlayerSkillSlotEnum, ClientSkillRecord>>;

    SkillList ClientSkillRecords;

    // `isContainUnLock` takes in the panels that the player could open by points alone.
    static SkillList GetSkillList(int64_t styleId, const SpiritData* spirit,
        const List<Ref<AbilityPanelData>>& abilityPanels, bool isContainUnLock, bool disableSpiritSkill,
        const MasterdataAccessor& master = MasterdataAccessor::Instance());
    static SkillList GetDefaultSkillList(
        int64_t styleId, const MasterdataAccessor& master = MasterdataAccessor::Instance()); // without any panel

    const ClientSkillRecord* GetSkillRecord(MstPlayerSkillSlotEnum slot) const;
    const ClientSkillRecord* GetSkillRecord(int64_t skillId) const;
    MstPlayerSkillSlotEnum GetSkillSlotEnum(int64_t skillId) const; // None for a skill that isn't there
};

} // namespace App
