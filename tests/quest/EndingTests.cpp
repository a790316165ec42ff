/*
 * Checks who stands in the picture at the end of a world layer and which text goes with it. Both
 * answers come from the same setting, which names the style that joins, the best and second best
 * fighters and the layer. Styles are first traced to their characters, since places and lines
 * belong to people. Each case is then run through GetCharas and GetEndingText in turn.
 */
#include "quest/ending/WorldLayerResultPicture.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "tests/rules/Rows.hpp"

#include <gtest/gtest.h>

using namespace App;
using Setting = WorldLayerResultPicture::Setting;

// Coats 11 to 14 belong to people 1 to 4, and 15 to the first again.
TEST(EndingPicture, ShowsWhoTookPartAndSaysHowItEnded)
{
    MasterdataAccessor master;
    Put<MstCharaRecord>(master, {{.Id = 1}, {.Id = 2}, {.Id = 3}, {.Id = 4}});
    Put<MstPlayerStyleRecord>(master,
        {{.Id = 11, .CharaId = 1}, {.Id = 12, .CharaId = 2}, {.Id = 13, .CharaId = 3}, {.Id = 14, .CharaId = 4},
            {.Id = 15, .CharaId = 1}});
    // The row of layer 100 without a character is the line for those who have none of their own.
    // It goes unused there, since someone with a line is found each time; layer 400 has no other
    // row, so both people get it and it is shown once.
    Put<MstWorldLayerEndingRecord>(master,
        {{.Id = 100, .CharaId = 1, .Text = "She stayed."}, {.Id = 100, .CharaId = 2, .Text = "He left."},
            {.Id = 100, .CharaId = 3, .Text = "But first:", .PrevFlag = 1}, {.Id = 100, .Text = "All went home."},
            {.Id = 200, .CharaId = 1, .Text = "Together.", .FixLeftCharaId = 4, .FixCenterCharaId = 3},
            {.Id = 300, .CharaId = 1, .Text = "Alone.", .FixLeftCharaId = 1, .FixCenterCharaId = 3},
            {.Id = 400, .Text = "The end."}});
    const struct
    {
        const char* Name;
        Setting Given;
        // The order is left, centre, right, with 0 for an empty place. The one who joins stands on
        // the right. The best fighter stands on the left, and the second best fills the centre
        // when all words are whole, or moves to the left if the best is the joining person in
        // another coat. The fourth value is true when the layer's fixed characters are used.
        WorldLayerResultPicture::Charas Charas;
        // The joining person's line comes first unless the other one has PrevFlag set, as in "But
        // first: She stayed."
        std::string Text;
    } cases[] = {
        {"two of them", {.GetStyleId = 11, .BattleMvpStyleId = 12, .BattleSubMvpStyleId = 13, .WorldLayerId = 100},
            {2, 0, 1}, "She stayed. He left."},
        {"three, when all words are whole",
            {.GetStyleId = 11,
                .BattleMvpStyleId = 12,
                .BattleSubMvpStyleId = 13,
                .WorldLayerId = 100,
                .AllDestinyWordEvolution = true},
            {2, 3, 1}, "She stayed. He left."},
        {"a line that comes first", {.GetStyleId = 11, .BattleMvpStyleId = 13, .WorldLayerId = 100}, {3, 0, 1},
            "But first: She stayed."},
        {"a second one with a line of their own",
            {.GetStyleId = 11,
                .BattleMvpStyleId = 14,
                .BattleSubMvpStyleId = 12,
                .WorldLayerId = 100,
                .AllDestinyWordEvolution = true},
            {4, 2, 1}, "She stayed. He left."},
        {"whoever joins only once, whatever coat they fought in",
            {.GetStyleId = 11, .BattleMvpStyleId = 15, .BattleSubMvpStyleId = 13, .WorldLayerId = 100}, {3, 0, 1},
            "She stayed."},
        {"nobody but the one who joins", {.GetStyleId = 11, .WorldLayerId = 100}, {0, 0, 1}, "She stayed."},
        {"those whom the story names", {.GetStyleId = 11, .BattleMvpStyleId = 12, .WorldLayerId = 200}, {4, 3, 1, true},
            "Together."},
        {"unless one of them joins", {.GetStyleId = 11, .BattleMvpStyleId = 12, .WorldLayerId = 300}, {2, 0, 1},
            "Alone."},
        {"the same line only once", {.GetStyleId = 11, .BattleMvpStyleId = 12, .WorldLayerId = 400}, {2, 0, 1},
            "The end."},
    };
    for (const auto& [name, given, charas, text] : cases)
    {
        // Layer 200 fixes 4 and 3 in place of the fighters. Layer 300 fixes 1, who is the one
        // joining, so its fixed places are all dropped and the fighters return.
        EXPECT_EQ(WorldLayerResultPicture::GetCharas(given, master), charas) << name;
        EXPECT_EQ(WorldLayerResultPicture::GetEndingText(given, master), text) << name;
    }
}
