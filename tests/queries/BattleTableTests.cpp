/*
 * Checks the lookups behind battle damage, break conditions and status effects. The tables are
 * filled with gaps, overlaps and rows out of order, so that the answers show which row wins and
 * what comes back when none fits. The break test also needs a battle and a foe, because a
 * condition may depend on the running chain or on the foe's ailments as well as on the blow.
 */
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/battle/MstBattleVfxRecordExtensions.hpp"
#include "data/rules/common/RuleError.hpp"
#include "records/master/common.hpp"
#include "records/master/model.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakeCombatant.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(BattleTables, DamageGrowsByStepsAndLevels)
{
    MasterdataAccessor master;
    // The higher step stands first, so the lookup can't rely on the order of rows. It takes the
    // largest ChainCount that isn't above the count: 4 still uses the step of 2, 99 uses the step
    // of 5, and 1 lies below them all and gives 0.
    Put<MstBattleChainDamageRecord>(
        master, {{.ChainCount = 5, .DamageRate = 13000}, {.ChainCount = 2, .DamageRate = 11000}});
    const auto chains = master.Get<MstBattleChainDamageRecord>();
    const std::pair<int64_t, int64_t> rates[] = {{1, 0}, {2, 11000}, {4, 11000}, {5, 13000}, {99, 13000}};
    for (const auto& [count, rate] : rates)
        EXPECT_EQ(GetDamageRate(chains, count), rate) << count;
    EXPECT_EQ(GetDamageMaxCount(chains), 5);
    EXPECT_THROW(GetDamageMaxCount(MasterTable<MstBattleChainDamageRecord>()), RuleError);

    // Row 0 spans every difference tested here but is passed over. That is why a difference of 10,
    // just outside row 1, gives the neutral 10000 and not 1. Both ends of a range belong to it, as
    // 5 and 9 show.
    Put<MstBattleLvDamageRecord>(master,
        {{.Id = 0, .LvDiffStart = -99, .LvDiffEnd = 99, .GiveRate = 1},
            {.Id = 1, .LvDiffStart = 5, .LvDiffEnd = 9, .GiveRate = 12000, .SufferRate = 8000}});
    const auto levels = master.Get<MstBattleLvDamageRecord>();
    EXPECT_EQ(GetGiveRate(levels, 9), 12000);
    EXPECT_EQ(GetSufferRate(levels, 5), 8000);
    EXPECT_EQ(GetGiveRate(levels, 10), 10000);
}

TEST(BattleTables, FoesBreakUnderTheRightBlow)
{
    using enum MstBattleBreakConditionTypeEnum;
    FakeBattle battle;
    battle.Chain = 2;
    FakeCombatant foe;
    foe.Ailments = {MstStatusAilmentEnum::Sleep};
    // The blow is the same each time, a weak hit of 500, so the condition alone changes the
    // answer. Chain and Damage are lower limits that include the value itself.
    const auto counts = [&](const MstBattleBreakConditionRecord& condition)
    { return IsValidAttack(&condition, foe, {.IsWeak = true, .Damage = 500}); };
    EXPECT_TRUE(counts({.ConditionType = Weak}));
    EXPECT_TRUE(counts({.ConditionType = Chain, .ConditionValue = 2}));
    EXPECT_FALSE(counts({.ConditionType = Chain, .ConditionValue = 3}));
    EXPECT_TRUE(counts({.ConditionType = StatusAilment, .StatusAilment = MstStatusAilmentEnum::Sleep}));
    EXPECT_TRUE(counts({.ConditionType = Damage, .ConditionValue = 500}));
    EXPECT_FALSE(counts({.ConditionType = Damage, .ConditionValue = 501}));

    MasterdataAccessor master;
    // Param1 is not set yet, so the placeholder stays in the text; setting it below fills in the
    // 3.
    MstBattleBreakConditionRecord condition{.ConditionValue = 3, .Text = {"after {0}"}};
    EXPECT_EQ(GetText(&condition, master), "after {0}");
    condition.Param1 = MstBattleBreakConditionTextArgsEnum::ConditionValue;
    EXPECT_EQ(GetText(&condition, master), "after 3");
}

TEST(BattleTables, EffectsPlayWhereTheyBelong)
{
    using enum MstBattleCharaStatusTypeEnum;
    constexpr auto Normal = MstBattleVfxSizeEnum::Normal, Large = MstBattleVfxSizeEnum::Large;
    constexpr auto NoAilment = MstStatusAilmentEnum::None;
    MasterdataAccessor master;
    Put<MstModelNodeCharaRecord>(master, {{.Id = 3, .NodeName = {"Head"}}});
    // Two rows share effect 8, which the list of ids names once, in the order of first appearance.
    // Node 3 has a row in the node table and node 4 has none.
    Put<MstBattleCharaStatusVfxRecord>(master,
        {{.StatusType = Death, .Size = Normal, .VfxId = 8, .PosY = 1.5f, .Node = 3},
            {.StatusType = Buff, .Size = Normal, .VfxId = 8, .Node = 4},
            {.StatusType = Debuff, .Size = Normal, .VfxId = 7}});
    const auto table = master.Get<MstBattleCharaStatusVfxRecord>();
    EXPECT_EQ(GetVfxIds(table), (List<int64_t>{8, 7}));
    // No row has the size Large and the lookup doesn't fall back to Normal. The getters accept the
    // missing record and answer with 0, a zero position and an absent node.
    const auto death = GetRecord(table, Death, NoAilment, Normal), large = GetRecord(table, Death, NoAilment, Large);
    EXPECT_EQ(GetVfxId(death), 8);
    EXPECT_EQ(GetVfxPos(death), Vector3(0, 1.5f, 0));
    EXPECT_EQ(GetVfxNode(death, master), "Head");
    EXPECT_EQ(GetVfxId(large), 0);
    EXPECT_EQ(GetVfxPos(large), Vector3());
    EXPECT_TRUE(GetVfxNode(large, master).IsAbsent());
    EXPECT_FALSE(GetVfxNode(GetRecord(table, Buff, NoAilment, Normal), master).IsAbsent())
        << "the node is missing, not the effect";
}
