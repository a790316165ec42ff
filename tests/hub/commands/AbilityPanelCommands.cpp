/*
 * Spends points on the patches of a coat through SendAbilityPanelUpgrade and checks what that
 * changes in the player's data. The rows go through CommandTest::Play, which begins anew for each
 * of them, so a row tells of one upgrade and, where it has one, a refused wish after it. What
 * depends on earlier upgrades is in the test at the end, which sends three in a row after a single
 * Begin.
 */
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

Ref<AbilityPanelData> Panel(int64_t panelId, int64_t usedPoint, int64_t rarityId = 1, int64_t styleId = 1101000)
{
    return MakeRef<AbilityPanelData>(
        AbilityPanelData{.StyleId = styleId, .RarityId = rarityId, .PanelId = panelId, .UsedPoint = usedPoint});
}

// The first step of a chore asks for two. Twelve points take Count to 12 and State to 1, while a
// single point leaves Count at 1 and State as it was, so the second row names no State.
const std::vector<CommandCase> Cases = {
    {"api/abilitypanel/UsePoint", "everything goes into one whose first level is free", "{}",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11010001, 12)}); },
        "AbilityPanels 1101000 1 11010001 UsedPoint 0 > 12, Missions UsePanelPt 1 Count 0 > 12, Missions UsePanelPt 1 "
        "State 0 > 1",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11010009, 5, 3)}); }},
    {"api/abilitypanel/UsePoint", "the last point, with a free patch beside it that stays as it is",
        R"({"Player": {"AbilityPanels": [{"StyleId": 1101000, "RarityId": 1, "PanelId": 11010001, "UsedPoint": 11}]}})",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11010002, 0), Panel(11010005, 1)}); },
        "AbilityPanels 1101000 1 11010005 UsedPoint 0 > 1, Missions UsePanelPt 1 Count 0 > 1"},
    {"api/abilitypanel/UsePoint", "a guest's coat is lent, with its patches, and no better after a night elsewhere",
        R"({"Player": {"WorldLayers": [{"WorldLayerId": 1002}], "PlayingQuestData": {"QuestId": 1001022}}})",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11017001, 12, 1, 1101700)}); },
        "Charas 11017 Lv 0 > 15, Charas 11017 NextExp 0 > 1050, PlayerStyles 1101700 CurJoinStatus 0 > 1, PlayerStyles "
        "1101700 InitRarityWhenAcquisition 0 > 3, PlayerStyles 1101700 ImageId 0 > 11017003, AbilityPanels 1101700 1 "
        "11017001 UsedPoint 0 > 12, Missions UsePanelPt 1 Count 0 > 12, Missions "
        "UsePanelPt 1 State 0 > 1",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11015001, 12, 1, 1101500)}); }},
};

} // namespace

COMMAND_CASES(AbilityPanels, Cases)

TEST_F(CommandTest, ThreadIsSpentOnceAndStaysWhereItIsSewn)
{
    Begin();
    const auto sew = [this](List<Ref<AbilityPanelData>> patches)
    {
        Finish(_hub->SendAbilityPanelUpgrade(std::move(patches)));
        return LastResCode();
    };
    // Twelve and one make 13, and the whole list is refused. Nothing of it may stick, since the
    // next line still needs all twelve points.
    EXPECT_EQ(sew({Panel(11010001, 12), Panel(11010005, 1)}), Server::ResCodeRefused) << "13 of 12";
    EXPECT_EQ(sew({Panel(11010001, 12)}), 1);
    // These add up to 12 again, so the sum can't be the reason: the first patch already holds 12
    // and would fall to 2.
    EXPECT_EQ(sew({Panel(11010001, 2), Panel(11010005, 10)}), Server::ResCodeRefused) << "out of another patch";
}
