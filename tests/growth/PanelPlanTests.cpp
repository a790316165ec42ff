/*
 * Checks how ability points are planned on the panels of a coat before anything is sent. The
 * fixture loads the design data, gives a player three charas and four coats, and has the client's
 * panels worked out from them. The tests then build an AbilityPanelPlan for a style, raise and
 * lower panels by hand or through AutoAssign, and read back levels, points used and the request.
 */
#include "engine/Scene.hpp"
#include "growth/panels/AbilityPanelPlan.hpp"
#include "hub/DataManager.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/DesignData.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using Tab = MstAbilityPanelTabTypeEnum;

namespace
{

constexpr int64_t TalliersCoat = 1101000, Apron = 1101100, OtherApron = 1101101, SurveyorsCoat = 1101200;

// The game's own boards, on which nothing is raised yet.
class PanelPlanTest : public testing::Test
{
protected:
    void SetUp() override
    {
        auto* object = new SceneObject("Hub");
        object->Add<MasterdataManager>();
        LoadDesignData(MasterdataAccessor::Instance());
        const auto player = MakeRef<UserData>();
        player->Charas = Records<CharaData>(
            {{.CharaId = 11010, .Lv = 10}, {.CharaId = 11011, .Lv = 10}, {.CharaId = 11012, .Lv = 10}});
        using enum PlayerStyleData::JoinStatus;
        player->PlayerStyles = Records<PlayerStyleData>(
            {{.StyleId = TalliersCoat, .CurJoinStatus = Permanent, .InitRarityWhenAcquisition = 3},
                {.StyleId = Apron, .CurJoinStatus = Permanent, .InitRarityWhenAcquisition = 3},
                {.StyleId = SurveyorsCoat, .CurJoinStatus = Permanent, .InitRarityWhenAcquisition = 3},
                {.StyleId = OtherApron, .CurJoinStatus = Permanent, .InitRarityWhenAcquisition = 4}});
        object->Add<DataManager>()->SetDirectUserData(player, {});
        // Comes last, when the design data, the charas and the styles are all in place.
        Hub<AbilityPanels>()->UpdateClientAbilityPanelAll(false);
    }
    void TearDown() override { Scene::Clear(); }

    // One character for each panel in the order of the tab: the planned level, or "x" while it is
    // shut. Levels in these tests end at 5, so a digit is enough.
    static std::string Levels(const AbilityPanelPlan& plan, Tab tab = Tab::Normal)
    {
        std::string levels;
        for (const auto* panel : plan.GetPanels(tab))
            levels += panel->IsOpen() ? std::to_string(panel->GetWillLevel()) : "x";
        return levels;
    }
};

} // namespace

TEST_F(PanelPlanTest, PointsAreSpentEvenly)
{
    // On the Surveyor's coat four skills start at level 1 and four other panels at 0. Of 30 points
    // 28 are used: skill steps cost 2, 4, 6 and 8, so skills at 3, 3, 3 and 2 take 6 + 6 + 6 + 2 =
    // 20, which leaves 8 for the others. On the Tallier's coat both points go to the sixth panel,
    // which opens the tenth: its "x" becomes "0".
    const struct
    {
        const char* What;
        int64_t StyleId, Points;
        std::string Levels;
        int64_t Rest;
    } cases[] = {
        {"as many as a coat of three stars has at level 10", SurveyorsCoat, 30, "33322222x", 2},
        {"too few for a skill", SurveyorsCoat, 1, "11111000x", 0},
        {"none", SurveyorsCoat, 0, "11110000x", 0},
        {"what leads to another panel comes first", TalliersCoat, 2, "11110200x0", 0},
        {"more than there is to buy", SurveyorsCoat, 10000, "55555555x", 10000 - 4 * 20 - 4 * 9},
    };
    for (const auto& [what, styleId, points, levels, rest] : cases)
    {
        AbilityPanelPlan plan(styleId);
        const int steps = plan.AutoAssign(points);
        EXPECT_EQ(Levels(plan), levels) << what;
        EXPECT_EQ(points - plan.GetWillUsePoint(), rest) << what;
        EXPECT_EQ(steps > 0, rest < points) << what;
        // AutoAssign takes the whole budget, used points included, so the first case passes 2 + 28
        // = 30 again and no step may follow.
        EXPECT_EQ(plan.AutoAssign(rest + plan.GetWillUsePoint()), 0) << what; // the rest is enough for nothing
    }
}

TEST_F(PanelPlanTest, ASkillCostsMoreWithEachLevel)
{
    const AbilityPanelPlan plan(TalliersCoat);
    AbilityPanelWorkData* skill = plan.Find(Tab::Normal, 1);
    // The sums grow by 2, 4, 6 and 8, one step for each level from 1 to 5. With one point too few
    // LevelUp refuses and changes nothing, so the next call still asks for the same cost.
    for (const int64_t sum : {2, 6, 12, 20})
    {
        EXPECT_FALSE(skill->LevelUp(skill->GetNextNeedPoint() - 1));
        EXPECT_TRUE(skill->LevelUp(skill->GetNextNeedPoint()));
        EXPECT_EQ(skill->GetWillUsePoint(), sum);
    }
    EXPECT_TRUE(skill->IsMax());
    EXPECT_FALSE(skill->LevelUp(1000));
    for (int level = 4; level >= 1; --level)
        EXPECT_TRUE(skill->LevelDown());
    EXPECT_FALSE(skill->LevelDown()); // what the player has stays
    EXPECT_EQ(skill->GetWillUsePoint(), 0);
}

TEST_F(PanelPlanTest, AParentOpensItsChildAndShutsItAgain)
{
    AbilityPanelPlan plan(TalliersCoat);
    AbilityPanelWorkData *parent = plan.Find(Tab::Normal, 6), *child = plan.Find(Tab::Normal, 10);
    // The argument is what may be spent, not what is: three calls with 9 use 3 points in all. The
    // parent needs two levels before its child opens.
    EXPECT_TRUE(parent->LevelUp(9));
    EXPECT_FALSE(child->IsOpen());
    EXPECT_TRUE(parent->LevelUp(9));
    EXPECT_TRUE(child->IsOpen());
    EXPECT_TRUE(child->LevelUp(9));
    EXPECT_EQ(plan.GetWillUsePoint(), 3);
    EXPECT_EQ(plan.GetWillUseCount(), 2);

    const auto request = plan.GetRequest();
    EXPECT_EQ(request.size(), plan.All().size()); // all of the board, not only what changes
    EXPECT_EQ(std::ranges::count_if(request, [](const auto& panel) { return panel->UsedPoint > 0; }), 2);

    // The parent falls from level 2 to 1, below what the child needs, so the child's point goes
    // along with the parent's own: 3 becomes 1.
    EXPECT_TRUE(parent->LevelDown());
    EXPECT_FALSE(child->IsOpen());
    EXPECT_EQ(plan.GetWillUsePoint(), 1); // the child's point is free again
}

TEST_F(PanelPlanTest, ACommonPanelIsRaisedWhereItBelongs)
{
    // Both aprons show panel 12, but it can be raised through this one alone. On the other it is
    // open, refuses even 1000 points and is left out of the request, which is therefore one
    // shorter than the board.
    EXPECT_TRUE(AbilityPanelPlan(Apron).Find(Tab::Normal, 12)->CheckLevelUp(1));
    const AbilityPanelPlan other(OtherApron);
    const AbilityPanelWorkData* lent = other.Find(Tab::Normal, 12);
    ASSERT_TRUE(lent);
    EXPECT_TRUE(lent->IsOpen());
    EXPECT_TRUE(lent->IsCommonByAnotherStyle());
    EXPECT_FALSE(lent->CheckLevelUp(1000));
    EXPECT_EQ(other.GetRequest().size(), other.All().size() - 1);
}

TEST_F(PanelPlanTest, AGuestsCoatHasNoPatchesOfStarsThatItLacks)
{
    // SetUp gives the player no such style, and still a plan with the starting levels is made.
    constexpr int64_t PromptersBlacks = 1101700;
    const AbilityPanelPlan lent(PromptersBlacks);
    EXPECT_EQ(Levels(lent), "11110000x");
    EXPECT_EQ(Levels(lent, Tab::Rare), "xx");
}

TEST_F(PanelPlanTest, ACoatWithoutABoardHasNothingToPlan)
{
    AbilityPanelPlan plan(0);
    EXPECT_TRUE(plan.All().empty());
    EXPECT_EQ(plan.AutoAssign(100), 0);
}
