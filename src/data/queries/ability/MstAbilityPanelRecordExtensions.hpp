// Ability panels: their names, and what raising them does.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/ability_panel_names.hpp"
#include "records/master/skill_names.hpp"

namespace App
{

// The element of the panel's skill, or ability, that grows with its level; none when there is none.
Ref<const MstSkillElementRecord> GetSkillElement(const MstAbilityPanelRecord* panel, const MasterdataAccessor& master);
Ref<const MstAbilityElementRecord> GetAbilityElement(
    const MstAbilityPanelRecord* panel, const MasterdataAccessor& master);

std::string GetPanelName(const MstAbilityPanelRecord* panel, const QueryContext& context = {});
std::string GetInfoName(const MstAbilityPanelRecord* panel, const QueryContext& context = {}); // of what it holds

std::string GetEffectText(const MstAbilityPanelRecord* panel, const QueryContext& context = {});
// What the player's panel will do when it is raised from one level to another.
std::string GetEffectText(const MstAbilityPanelRecord* panel, int64_t styleId, int32_t currentLevel, int32_t willLevel,
    const QueryContext& context = {});

// What a level gives, "+5%": more than the first level for a skill, all of it for a status and an ability.
std::string GetStatusEffectText(const MstAbilityPanelRecord& panel, int32_t level, const QueryContext& context = {});
std::string GetSkillEffectText(const MstAbilityPanelRecord& panel, int32_t level, const QueryContext& context = {});
std::string GetAbilityEffectText(const MstAbilityPanelRecord& panel, int32_t level, const QueryContext& context = {});

} // namespace App
