#pragma once
#include "data/queries/ability/AbilityElementData.hpp"
#include "data/queries/skill/SkillElementData.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/ability_panel_names.hpp"
#include "records/master/player_style_names.hpp"
#include "records/user/chara_names.hpp"

// What the ability panels of a style do for its skills. A style shares the common panels of the other coats of its
// character.
namespace App::AbilityPanelUtil
{

bool IsUpgradableAbilityPanel(const PlayerStyleData* style); // whether its panels can be raised at all

using PanelSets = List<Ref<const MstAbilityPanelSetRecord>>;
using PlayerPanels = List<Ref<AbilityPanelData>>; // an absent list stands for what the player has raised

PanelSets GetAllAbilityPanelSetRecords(const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
// The first one that holds the skill or the ability, or that raises the skill in a slot; none without.
Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MstSkillRecord* skill, int64_t styleId, const MasterdataAccessor& master);
Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MstAbilityRecord* ability, int64_t styleId, const MasterdataAccessor& master);
Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MstPlayerStyleRecord* style, MstPlayerSkillSlotEnum skillSlot, const MasterdataAccessor& master);

// What each level of a panel costs, by rising levels.
List<Ref<const MstAbilityPanelPointRecord>> GetPointRecords(
    const MstAbilityPanelSetRecord& panel, const MasterdataAccessor& master);
Ref<AbilityPanelData> GetAbilityPanelData(
    const MstAbilityPanelSetRecord* panel, const PlayerPanels& abilityPanels, const MasterdataAccessor& master);
int32_t GetPanelLevel(const MstAbilityPanelSetRecord* panel, int64_t styleId, const PlayerPanels& abilityPanels,
    const MasterdataAccessor& master);
int32_t GetPanelLevelBySkillSlot(const MstPlayerStyleRecord* style, MstPlayerSkillSlotEnum skillSlot,
    const PlayerPanels& abilityPanels, const MasterdataAccessor& master);
int32_t GetAllPanelLevel(const MstPlayerStyleRecord* style, const PlayerPanels& abilityPanels,
    const MasterdataAccessor& master); // of all panels together
// What the panels with a level give to the style, in their order.
List<Ref<const MstAbilityRecord>> GetAbilityList(
    const MstPlayerStyleRecord* style, const PlayerPanels& abilityPanels, const MasterdataAccessor& master);

// The elements of the panel's skill as the player has opened and raised them. Absent without a skill.
List<SkillElementData> GetSkillElementDatas(const MstAbilityPanelSetRecord* panel, const MasterdataAccessor& master,
    int64_t styleId, const PlayerPanels& abilityPanels, int32_t addLevel);
// The elements of the panel's ability at its level. Absent without an ability, and while it has no level.
List<AbilityElementData> GetAbilityElementList(const MstAbilityPanelSetRecord* panel, const MasterdataAccessor& master,
    int64_t styleId, const PlayerPanels& abilityPanels, int32_t addLevel);

// The points of a style that are in no panel yet. Below 0 when a rule has taken some away; 0 for a style of nobody.
int64_t GetRemainPoint(int64_t styleId, int64_t level, const QueryContext& context = {}); // at that level
int64_t GetRemainPoint(int64_t styleId, const QueryContext& context = {});

} // namespace App::AbilityPanelUtil
