/*
 * Checks how an enemy picks its action and skill, which element a group is weak to, and what a set
 * of enemies adds up to. The choice of an action goes from a rule set to a turn, from the turn to
 * its lotteries, and from the slot drawn to a skill of the enemy. FakeCombatant supplies the state
 * that conditions look at. The lottery draws from a source shared through LotteryUtil, which its
 * test replaces with a script and has to clear again.
 */
#include "data/queries/BattleView.hpp"
#include "data/queries/enemy/MstEnemyActionRuleSetRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "records/master/skill.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakeCombatant.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/rules/ScriptedRand.hpp"

using namespace App;
using enum MstAttributionEnum;

TEST(EnemyAction, TheHighestRuleThatHoldsIsChosen)
{
    using enum MstEnemyActionConditionTypeEnum;
    MasterdataAccessor master;
    Put<MstEnemyActionConditionRecord>(master,
        {{.Id = 1, .ConditionType = HpAndUnder, .ConditionValue = 5000},
            {.Id = 2, .ConditionType = LvAndUnder, .ConditionValue = 30}, {.Id = 3, .ConditionType = None},
            {.Id = 4, .ConditionType = MstEnemyActionConditionTypeEnum(99)}});
    // The first two rules for Priority 5 tie on purpose: when both hold, the one put in first is
    // chosen.
    Put<MstEnemyActionRuleSetRecord>(master,
        {{.Id = 7, .Priority = 20, .ConditionId = 4, .RuleTurnId = 1}, // nobody knows this one
            {.Id = 7, .Priority = 10, .ConditionId = 1, .RuleTurnId = 2},
            {.Id = 7, .Priority = 5, .ConditionId = 2, .RuleTurnId = 3},
            {.Id = 7, .Priority = 5, .ConditionId = 3, .RuleTurnId = 4},
            {.Id = 8, .Priority = -1, .ConditionId = 3, .RuleTurnId = 5}});
    struct Case
    {
        int64_t SetId, HitPoint;
        int32_t Level;
        int64_t RuleTurnId;
    };
    // HpAndUnder counts in ten-thousandths and includes its border: 500 of 1000 is exactly 5000
    // and holds, 501 is just above. Level 30 then still meets LvAndUnder, and 31 falls to the rule
    // without a condition. Set 8 yields nothing although its condition holds, since its Priority
    // is negative; set 9 has no rows.
    for (const auto& [setId, hitPoint, level, turnId] :
        {Case{7, 500, 99, 2}, {7, 501, 30, 3}, {7, 501, 31, 4}, {8, 1, 1, 0}, {9, 1, 1, 0}})
    {
        FakeCombatant enemy;
        enemy.Hp = hitPoint;
        enemy.MaxHp = 1000;
        enemy.Lv = level;
        const auto rules = GetEnemyActionRuleSetRecord(setId, master, enemy);
        // A turn of 0 stands for no rule found.
        EXPECT_EQ(rules ? rules->RuleTurnId : 0, turnId) << hitPoint << " hit points, level " << level;
    }
}

TEST(EnemyAction, EveryLotteryOfATurnCostsADraw)
{
    MasterdataAccessor master;
    Put<MstEnemyActionRuleTurnRecord>(master,
        {{.Id = 1, .TurnNum = 1, .RuleId = 10}, {.Id = 1, .TurnNum = 1, .RuleId = 11},
            {.Id = 1, .TurnNum = 1, .RuleId = 12}, {.Id = 1, .TurnNum = 2, .RuleId = 11}});
    // The second lottery has no weight, and the third none of its slots has a skill.
    Put<MstEnemyActionRuleRecord>(master,
        {{.Id = 10, .SlotId = 3, .Weight = 30}, {.Id = 10, .SlotId = 4, .Weight = 70},
            {.Id = 11, .SlotId = 3, .Weight = 0}, {.Id = 12, .SlotId = 9, .Weight = 5}});
    Put<MstEnemySkillSetRecord>(master, {{.Id = 6, .SlotId = 3, .SkillId = 33}, {.Id = 6, .SlotId = 4, .SkillId = 44}});
    Put<MstSkillRecord>(master, {{.Id = 33}, {.Id = 44}});
    const MstEnemyRecord enemy{.SkillSetId = 6};
    const MstEnemyActionRuleSetRecord rules{.RuleTurnId = 1};

    // The first call takes 29, 0 and 4, one for each lottery of turn 1, so the second call begins
    // with 30.
    ScriptedRand rand({29, 0, 4, 30});
    LotteryUtil::SetRand(rand);
    // With weights 30 and 70, draws 0 to 29 fall to slot 3 and draws from 30 on to slot 4. Slot 3
    // holds skill 33 and slot 4 skill 44.
    EXPECT_EQ(Ids(GetUseSkillRecord(&enemy, master, &rules, 1)), List<int64_t>{33});
    EXPECT_EQ(Ids(GetUseSkillRecord(&enemy, master, &rules, 1)), List<int64_t>{44});
    EXPECT_TRUE(GetUseSkillRecord(&enemy, master, &rules, 2).IsAbsent());
    EXPECT_TRUE(GetUseSkillRecord(&enemy, master, &rules, 3).IsAbsent()); // no lottery, no draw
    // Two calls for turn 1 ask three times each and turn 2 asks once, which makes seven. A lottery
    // without weight or skill still draws; skipping it would shift the numbers that later
    // lotteries get.
    EXPECT_EQ(rand.Asked, "0..100 0..0 0..5 0..100 0..0 0..5 0..0");
    // The scripted source lives only as long as this test, so the shared pointer must not outlast
    // it.
    LotteryUtil::ClientRand = nullptr;
}

TEST(Enemy, SharesItsWeaknessWithOthers)
{
    MasterdataAccessor master;
    Put<MstMagicAttributionRecord>(
        master, {{.Id = 1, .Attribution = Fire}, {.Id = 2, .Attribution = Water}, {.Id = 3}});
    const auto enemies = [](std::vector<int64_t> attributions)
    {
        Enemies list;
        for (const int64_t id : attributions)
            list.push_back(MakeRef<MstEnemyRecord>(MstEnemyRecord{.MagicAttributionId = id}));
        return list;
    };
    // Fire and Water both count two, and the one met first decides. The next line turns the order
    // round and gets the weakness of Water instead.
    EXPECT_EQ(GetEnemyWeakAttribution(enemies({1, 2, 1, 2, 3}), master), Water); // against Fire
    EXPECT_EQ(GetEnemyWeakAttribution(enemies({2, 1, 2, 1}), master), Earth);
    // Enemies without an element aren't counted, so a single Fire outweighs two of them.
    EXPECT_EQ(GetEnemyWeakAttribution(enemies({3, 3, 1}), master), Water);
    EXPECT_EQ(GetEnemyWeakAttribution(enemies({3, 3}), master), MstAttributionEnum::None);
    // An element outside the known ones throws instead of passing for a rate of zero.
    EXPECT_THROW(GetResistRateValue(enemies({1}).front(), master, MstAttributionEnum(5)), std::out_of_range);
}

TEST(EnemySet, IsLedByTheFirstOfItsLineUp)
{
    MasterdataAccessor master;
    // SubId gives the place in the line-up; these rows are out of order so that the leader can't
    // simply be the first row.
    Put<MstEnemySetRecord>(master,
        {{.Id = 1, .SubId = 3, .EnemyId = 30}, {.Id = 1, .SubId = 1, .EnemyId = 10},
            {.Id = 1, .SubId = 2, .EnemyId = 20, .EnemyType = MstEnemyTypeEnum::Boss}});
    Put<MstEnemyRecord>(master,
        {{.Id = 10, .LvParamId = 1, .MaxHitPoint = 100'000}, {.Id = 20},
            {.Id = 30, .LvParamId = 1, .MaxHitPoint = 50'000}});
    Put<MstEnemyLvParamRecord>(master, {{.Id = 1, .Lv = 1, .HpRate = 100}});
    EXPECT_EQ(Ids(GetEnemyRecords(master, 1).Enemies), (List<int64_t>{10, 20, 30}));
    EXPECT_EQ(GetLeaderEnemyRecord(master, 1)->Id, 10);
    EXPECT_TRUE(IsContainBossEnemy(master, 1));
    EXPECT_FALSE(IsContainBossEnemy(master, 2));
    // Enemy 10 brings 1000, as 100,000 hit points at an HpRate of 100 come to a hundredth, and
    // enemy 30 brings 500. Enemy 20 has no hit points and adds nothing.
    EXPECT_EQ(GetMight(master, 1, 1), 1000 + 500);
}
