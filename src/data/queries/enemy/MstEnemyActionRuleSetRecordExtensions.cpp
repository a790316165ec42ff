/*
 * Chooses the rule set an enemy follows now and draws its skills for a turn.
 * GetEnemyActionRuleSetRecord finds the set of highest priority whose condition holds.
 * GetUseSkillRecord takes that set and a turn number, has LotterySlotId draw a slot for each
 * matching row, and turns the slots into skills through the enemy's own skill set. The draws come
 * from LotteryUtil, so extra calls or another order change what later draws give.
 */
#include "data/queries/enemy/MstEnemyActionRuleSetRecordExtensions.hpp"

#include "data/queries/BattleView.hpp"
#include "data/queries/CombatantView.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/Lookups.hpp"
#include "records/master/enemy.hpp"
#include "records/master/skill.hpp"

namespace App
{

namespace
{

// With 2000 maximum hit points and a rate of 3000, OfHundredths gives 30 and the limit is 2000 *
// 30 / 100 = 600. Exactly 600 still counts.
bool IsHpAndUnder(const CombatantView& status, int64_t rate) // per ten thousand
{
    return status.HitPoint() <= status.GetMaxHitPoint() * FixedValueInt64::OfHundredths(rate) / 100.0f;
}

// A missing condition does not hold, whereas a condition of type None always does.
bool Holds(const MstEnemyActionConditionRecord* condition, const CombatantView& status)
{
    if (!condition)
        return false;
    // Without a current battle nothing can be counted, so conditions on group size do not hold.
    const auto livingAreAtMost = [&](ActorGroup group)
    { return BattleView::Current && BattleView::Current->GetEntityNumByGroup(group) <= condition->ConditionValue; };

    switch (condition->ConditionType)
    {
    case MstEnemyActionConditionTypeEnum::None: return true;
    case MstEnemyActionConditionTypeEnum::HpAndUnder: return IsHpAndUnder(status, condition->ConditionValue);
    case MstEnemyActionConditionTypeEnum::LvAndUnder: return status.Level() <= condition->ConditionValue;
    case MstEnemyActionConditionTypeEnum::PlayerAndUnder: return livingAreAtMost(ActorGroup::Player);
    case MstEnemyActionConditionTypeEnum::EnemyAndUnder: return livingAreAtMost(ActorGroup::Enemy);
    // A type not listed above never holds, so its rule set is never chosen.
    default: return false;
    }
}

} // namespace

Ref<const MstEnemyActionRuleSetRecord> GetEnemyActionRuleSetRecord(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, const CombatantView& status)
{
    return enemy ? GetEnemyActionRuleSetRecord(enemy->ActionRuleSetId, master, status) : nullptr;
}

Ref<const MstEnemyActionRuleSetRecord> GetEnemyActionRuleSetRecord(
    int64_t setId, const MasterdataAccessor& master, const CombatantView& status)
{
    Ref<const MstEnemyActionRuleSetRecord> chosen;
    // Lies below 0, so that a set of priority 0 can be chosen; negative priorities never are.
    int32_t highest = -1;
    for (const auto& rules : master.Get<MstEnemyActionRuleSetRecord>().GetSet(setId))
    {
        // The cheap test on priority comes first, so conditions are checked only for sets that
        // could still win. On a tie the earlier set stays: of priorities 1, 3 and 3 that all hold,
        // the second is chosen.
        if (rules->Priority <= highest || !Holds(GetConditionId(rules, master), status))
            continue;
        highest = rules->Priority;
        chosen = rules;
    }
    return chosen;
}

// Compares the turns, not the sets' own ids, so two different sets can count as the same action.
// Null matches nothing, not even another null.
bool IsSameAction(const MstEnemyActionRuleSetRecord* a, const MstEnemyActionRuleSetRecord* b)
{
    return a && b && a->RuleTurnId == b->RuleTurnId;
}

List<int64_t> LotterySlotId(const MstEnemyActionRuleSetRecord* rules, const MasterdataAccessor& master, int32_t turnNum)
{
    auto slots = List<int64_t>::Empty();
    if (!rules)
        return slots;
    const auto lotteries = master.Get<MstEnemyActionRuleRecord>();
    // Several rows may share a turn, each with its own lottery, and table order decides which one
    // draws first.
    for (const auto& turn : master.Get<MstEnemyActionRuleTurnRecord>())
    {
        if (turn.Id != rules->RuleTurnId || turn.TurnNum != turnNum)
            continue;
        if (const int64_t slot = LotterySlotId(lotteries, turn.RuleId); slot > 0)
            slots.push_back(slot);
    }
    return slots;
}

// Draws by weight. With weights of 20, 30 and 50 the total is 100; a draw of 35 is not below 20,
// so 15 remain, which is below 30, and the second slot wins.
int64_t LotterySlotId(const MasterTable<MstEnemyActionRuleRecord>& table, int64_t ruleId)
{
    const auto slots = FindAllBy(table, &MstEnemyActionRuleRecord::Id, ruleId);
    int32_t total = 0;
    for (const auto& slot : slots)
        total += slot->Weight;
    int32_t draw = LotteryUtil::NextInt(0, total); // costs a draw, also with nothing to draw from
    for (const auto& slot : slots)
    {
        if (draw < slot->Weight)
            return slot->SlotId;
        draw -= slot->Weight;
    }
    return 0;
}

List<Ref<const MstSkillRecord>> GetUseSkillRecord(const MstEnemyRecord* enemy, const MasterdataAccessor& master,
    const MstEnemyActionRuleSetRecord* rules, int32_t turnNum)
{
    List<Ref<const MstSkillRecord>> skills;
    // All slots are drawn before any skill is looked up. A slot without a skill for this enemy is
    // left out, so there may be fewer skills than slots.
    for (const int64_t slotId : LotterySlotId(rules, master, turnNum))
        if (auto skill = GetSkillRecord(enemy, master, slotId))
            skills.push_back(std::move(skill));
    return skills;
}

// A slot id has meaning only within the enemy's SkillSetId, so one rule can lead different enemies
// to different skills.
Ref<const MstSkillRecord> GetSkillRecord(const MstEnemyRecord* enemy, const MasterdataAccessor& master, int64_t slotId)
{
    const auto slot =
        enemy ? GetEnemySkillSetRecord(master.Get<MstEnemySkillSetRecord>(), enemy->SkillSetId, slotId) : nullptr;
    return slot ? master.Get<MstSkillRecord>().Get(slot->SkillId) : nullptr;
}

Ref<const MstEnemySkillSetRecord> GetEnemySkillSetRecord(
    const MasterTable<MstEnemySkillSetRecord>& table, int64_t setId, int64_t slotId)
{
    return table.Find([&](const auto& row) { return row.Id == setId && row.SlotId == slotId; });
}

} // namespace App
