/*
 * Tries the requests that change a player's styles, as a table of starting states, requests and
 * expected changes, and then checks that the badge for a possible rarity break goes out once it
 * has been seen.
 */
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// The numbers hang together with the states: a star for 30 takes 100 down to 70 and raises
// UseStarOfFateCnt by one. For a part of a star, the 20 that are held move PartRarityBreakCnt from
// 0 to 2, and no change of StarOfFateCount is listed. Where the last request names style 1102000,
// the state has no entry for it.
const std::vector<CommandCase> Cases = {
    {"api/abilitypanel/ResetPoint", "a board is taken back",
        R"({"Player": {"AbilityPanels": [{"StyleId": 1101000, "RarityId": 1, "PanelId": 11010001, "UsedPoint": 2}]}})",
        [](DataManager& hub) { return hub.SendAbilityPanelReset(1101000); },
        "AbilityPanels 1101000 1 11010001 UsedPoint 2 > 0",
        [](DataManager& hub) { return hub.SendAbilityPanelReset(1102000); }},
    {"api/playerstyle/UseStarOfFateForRarityBreak", "the next star is paid",
        R"({"Player": {"StarOfFates": [{"StyleId": 1101000, "StarOfFateCount": 100}]}})",
        [](DataManager& hub) { return hub.SendUseStarOfFateForRarityBreak(1101000, 4); },
        "PlayerStyles 1101000 UseStarOfFateCnt 0 > 1, StarOfFates 1101000 StarOfFateCount 100 > 70",
        [](DataManager& hub) { return hub.SendUseStarOfFateForRarityBreak(1101000, 9); }},
    {"api/playerstyle/PartRarityBreak", "two sixths of the last star",
        R"({"Player": {"StarOfFates": [{"StyleId": 1101000, "StarOfFateCount": 20}], "PlayerStyles": [{"StyleId": 1101000,
            "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3, "RarityBreakCnt": 1, "UseStarOfFateCnt": 1}]}})",
        [](DataManager& hub) { return hub.SendPartRarityBreak(1101000); },
        "PlayerStyles 1101000 PartRarityBreakCnt 0 > 2",
        [](DataManager& hub) { return hub.SendPartRarityBreak(1102000); }},
    {"api/trialPlay/Result", "somebody's coat was tried on", R"({})",
        [](DataManager& hub) { return hub.SendReadTrialPlay(1101500, 1); },
        "BasicItems 20 ItemCount 300 > 320, DramaScenes 2000501 CurStatus 0 > 2, "
        "TrialPlayDatas 1101500 TrialPlayStep 0 > 1",
        [](DataManager& hub) { return hub.SendReadTrialPlay(1101500, 1); }},
};

} // namespace

COMMAND_CASES(Styles, Cases)

class TailorTest : public HubTest
{
};

TEST_F(TailorTest, WhatWasSeenThereStaysSeen)
{
    // 30 is the price of the star in the table above, so just one can be paid.
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
        "StarOfFates": [{"StyleId": 1101101, "StarOfFateCount": 30}]}})");
    // The call that finds the badge also marks it as seen, so the order counts: this is the first
    // visit, and the loop goes on with the second.
    EXPECT_TRUE(_hub->CheckRarityBreakBadge(true)) << "a coat can be ordered";
    for (int visit = 2; visit < 5; ++visit)
        EXPECT_FALSE(_hub->CheckRarityBreakBadge(true)) << visit;
}
