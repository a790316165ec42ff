// What has to be so for a skill, or one of its elements, to work.
#pragma once
#include "core/App.hpp"
#include "data/queries/BattleView.hpp"
#include "data/queries/CombatantView.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/skill.hpp"

namespace App
{

// `owner` uses the skill, `other` is the other side. A condition about somebody who isn't there holds.
bool IsValid(const MstSkillConditionRecord* condition, const CombatantView* owner, const CombatantView* other,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
bool IsValidValue(const MstSkillConditionRecord& condition, int64_t value);
bool IsValidValue(const MstSkillConditionRecord& condition, float value);
bool IsContainAttribution(
    const MstSkillConditionRecord* condition, const MasterdataAccessor& master, MstAttributionEnum attribution);

std::string GetText(const MstSkillConditionRecord* condition, const QueryContext& context = {});

} // namespace App
