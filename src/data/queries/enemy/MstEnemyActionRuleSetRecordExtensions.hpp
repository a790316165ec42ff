// What an enemy does next: the rules that hold for it now, by their priority, and the skills they draw for each turn.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/enemy_names.hpp"
#include "records/master/skill_names.hpp"

namespace App
{

class CombatantView;

Ref<const MstEnemyActionRuleSetRecord> GetEnemyActionRuleSetRecord(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, const CombatantView& status);
Ref<const MstEnemyActionRuleSetRecord> GetEnemyActionRuleSetRecord(
    int64_t setId, const MasterdataAccessor& master, const CombatantView& status);
// Whether both lead to the same turns: then the enemy goes on where it is.
bool IsSameAction(const MstEnemyActionRuleSetRecord* a, const MstEnemyActionRuleSetRecord* b);

// One draw for each lottery of the turn. Those that draw nothing leave nothing.
List<int64_t> LotterySlotId(
    const MstEnemyActionRuleSetRecord* rules, const MasterdataAccessor& master, int32_t turnNum);
int64_t LotterySlotId(const MasterTable<MstEnemyActionRuleRecord>& table, int64_t ruleId); // 0 for nothing

// The skills of a turn; absent when there are none.
List<Ref<const MstSkillRecord>> GetUseSkillRecord(const MstEnemyRecord* enemy, const MasterdataAccessor& master,
    const MstEnemyActionRuleSetRecord* rules, int32_t turnNum);
Ref<const MstSkillRecord> GetSkillRecord(const MstEnemyRecord* enemy, const MasterdataAccessor& master, int64_t slotId);
Ref<const MstEnemySkillSetRecord> GetEnemySkillSetRecord(
    const MasterTable<MstEnemySkillSetRecord>& table, int64_t setId, int64_t slotId);

} // namespace App
