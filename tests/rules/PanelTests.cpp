/*
 * Checks three panel rules against small design tables: how points turn into levels and back, how
 * many points a style has in total, and why a panel may not be raised. Each test fills a
 * MasterdataAccessor first and only then calls the rule, since the rules read their tables from
 * it. The price curve of PutCurve serves both the level test and the condition test, so a change
 * of its costs shifts expected values in both.
 */
#include "data/rules/panel/CalcAbilityPanelCondition.hpp"
#include "data/rules/panel/CalcAbilityPanelPoint.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

namespace
{

void PutCurve(MasterdataAccessor& master)
{
    // The rows stand out of order on purpose, so a lookup that relied on table order would fail. A
    // row holds the price of the step into its level: 10 points from level 1 to 2, then 20 more to
    // level 3.
    Put<MstAbilityPanelPointRecord>(
        master, {{.Id = 1, .Lv = 3, .NeedPoint = 20}, {.Id = 1, .Lv = 1}, {.Id = 1, .Lv = 2, .NeedPoint = 10}});
}

} // namespace

TEST(PointTable, PricesLevels)
{
    MasterdataAccessor master;
    PutCurve(master);
    const PointTable points(master.Get<MstAbilityPanelPointRecord>());
    struct Case
    {
        int32_t InitLv;
        int64_t Points;
        int32_t Level;
    };
    // Points are spent step by step and a remainder buys nothing: 29 points pay 10 for level 2 and
    // leave 19, one short of level 3. The curve caps the level, so 1000 points still give 3. From
    // a start at level 2 the first step is not charged, so 20 points are enough for level 3.
    for (const auto& [initLv, used, level] :
        {Case{1, 0, 1}, {1, 9, 1}, {1, 10, 2}, {1, 29, 2}, {1, 30, 3}, {1, 1000, 3}, {2, 0, 2}, {2, 20, 3}})
        EXPECT_EQ(GetLevel(points.GetPointRecords(1), used, initLv), level) << initLv << " " << used;
    // The direction does not matter: 3 to 1 costs the same 10 + 20 as 0 to 3. Level 4 has no row,
    // which makes the whole difference -1 instead of a partial sum.
    for (const auto& [from, to, need] : {std::tuple(0, 3, 30), {3, 1, 30}, {1, 2, 10}, {1, 4, -1}})
        EXPECT_EQ(points.GetDiffNeedPoint(1, from, to), need) << from << " to " << to;
    // An id without any row is answered with -1 as well.
    EXPECT_EQ(points.GetDiffNeedPoint(2, 0, 1), -1);
}

TEST(CalcAbilityPanelPoint, AddsLevelRarityAndItems)
{
    MasterdataAccessor master;
    Put<MstPlayerSystemTypeParamRecord>(master,
        {{.SystemType = MstPlayerSystemTypeEnum::InitPanelPoint, .ParamValue = 10},
            {.SystemType = MstPlayerSystemTypeEnum::AddPanelPointByLvUp, .ParamValue = 2}});
    Put<MstPlayerStyleRecord>(master, {{.Id = 11, .RarityGrowthId = 1}});
    Put<MstPlayerRarityGrowthRecord>(master,
        {{.Id = 1, .Rarity = 3, .AddPanelPoint = 100}, {.Id = 1, .Rarity = 4, .AddPanelPoint = 200},
            {.Id = 1, .Rarity = 5, .AddPanelPoint = 400}});
    CalcAbilityPanelPoint::Setting setting{.CharaId = 1, .StyleId = 11, .RarityId = 4, .Level = 5, .ItemPoint = 7};
    // Level 5 gives 10 + 4 * 2 = 18, the rarities 3 and 4 add up to 100 + 200, and the items bring
    // 7, together 325. The 400 of rarity 5 stays out because the style has only reached 4.
    EXPECT_EQ(CalcAbilityPanelPoint::GetTotalPanelPoint(master, setting), 325);
    // Negative item points make the total invalid rather than smaller.
    setting.ItemPoint = -1;
    EXPECT_EQ(CalcAbilityPanelPoint::GetTotalPanelPoint(master, setting), std::nullopt);
}

TEST(CalcAbilityPanelCondition, SaysWhatIsMissing)
{
    using enum CalcAbilityPanelCondition::EnumPanelNgReason;
    using Type = MstAbilityPanelConditionTypeEnum;
    MasterdataAccessor master;
    PutCurve(master);
    Put<MstPlayerStyleRecord>(master, {{.Id = 11, .AbilityPanelSetId = 1}});
    struct Case
    {
        MstAbilityPanelConditionRecord Condition;
        int64_t Rarity, From, To, LinkedLv;
        CalcAbilityPanelCondition::EnumPanelNgReason Reason;
    };
    // Some cases break several rules at once and so fix which reason wins: LvMax comes before
    // Rarity, and BondPoint before LinkPanelLv. The second case breaks nearly everything but stays
    // at level 1, and an unchanged level is not judged. Point appears both when level 3 costs 30
    // with 20 left and when level 5 has no price at all. A bond of exactly 50 is enough, 51 is
    // not.
    const Case cases[] = {{{}, 3, 0, 2, 1, None}, {{.CondType = Type::BondPoint, .Bond = 999}, 2, 1, 1, 0, None},
        {{}, 2, 0, 6, 1, LvMax}, {{}, 2, 0, 2, 1, Rarity}, {{}, 3, 0, 2, 0, LinkPanelLv},
        {{.CondType = Type::BondPoint, .Bond = 51}, 3, 0, 2, 0, BondPoint},
        {{.CondType = Type::BondPoint, .Bond = 50}, 3, 0, 2, 1, None},
        {{.CondType = Type::DramaSceneRead, .DramaSceneId = 8}, 3, 0, 2, 1, DramaSceneRead},
        {{.CondType = Type::CharaLv, .Lv = 11}, 3, 0, 2, 1, CharaLv},
        {{.CondType = Type::QuestClear, .QuestId = 6}, 3, 0, 2, 1, QuestClear},
        {{.CondType = Type::QuestClear, .QuestId = 5}, 3, 0, 2, 1, None}, {{}, 3, 0, 3, 1, Point},
        {{}, 3, 0, 5, 1, Point}};
    for (const Case& one : cases)
    {
        // The case is const, so a copy takes the id that the first panel refers to by CondId.
        // Putting the tables again in each round replaces those of the round before.
        MstAbilityPanelConditionRecord condition = one.Condition;
        condition.Id = 1;
        Put<MstAbilityPanelConditionRecord>(master, {condition, {.Id = 2}});
        Put<MstAbilityPanelSetRecord>(master,
            {{.Id = 1,
                 .PlayerRarityId = 3,
                 .PanelId = 1,
                 .MaxLv = 5,
                 .PointId = 1,
                 .CondId = 1,
                 .LinkPanelId = 2,
                 .LinkPanelLevel = 1},
                {.Id = 1, .PlayerRarityId = 3, .PanelId = 2, .MaxLv = 5, .PointId = 1, .CondId = 2}});
        // A panel setting takes the target level before the present one, the reverse of the order
        // in Case. The second panel keeps its level and only serves as the link of the first.
        const auto results = CalcAbilityPanelCondition::CalcPanelsCondition(master,
            {.CharaId = 1,
                .CharaLv = 10,
                .StyleId = 11,
                .RarityId = one.Rarity,
                .ReadDramaSceneIds = {7},
                .PanelSettings = {{3, 1, one.To, one.From}, {3, 2, one.LinkedLv, one.LinkedLv}},
                .QuestDatas = Records<QuestData>({{.QuestId = 5, .ClearCnt = 1}, {.QuestId = 6}}),
                .TotalBond = 50,
                .RemainPoint = 20});
        // The two results are indexed below, so a wrong size has to end the test here.
        ASSERT_EQ(results.size(), 2u);
        EXPECT_EQ(results[0].NgReason, one.Reason) << "case " << &one - cases;
        EXPECT_EQ(results[1].NgReason, None);
    }
    // A request that names no style gets an empty list, not a result with a reason.
    EXPECT_TRUE(CalcAbilityPanelCondition::CalcPanelsCondition(master, {.PanelSettings = {{}}}).empty());
}
