/*
 * Checks two parts of the screen that follows a gain in rarity: the row of stars and the list of
 * what the new star brings. Both are made from their templates on a test canvas, with the design
 * data and a fake player who owns one coat of three stars. The tests read the result from the
 * scene, by active objects and by texts.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "kit/marks/RarityBreakResultStarList.hpp"
#include "kit/marks/RarityBreakResultStatus.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/DesignData.hpp"
#include "tests/Frames.hpp"
#include "tests/NoPictures.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"

using namespace App;

namespace
{

constexpr int64_t Tallier = 1101000, Tarry = 11010;

class RarityBreakResultTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        StartWithoutPictures();
        LoadDesignData(MasterdataAccessor::Instance());
        // Queries are answered from this player, so it is set before a test makes its component.
        QueryContext::CurrentPlayer = &_player;
        _player.Data.Charas = Records<CharaData>({{.CharaId = Tarry, .Lv = 10}});
        _player.Data.PlayerStyles = Records<PlayerStyleData>({{.StyleId = Tallier, .InitRarityWhenAcquisition = 3}});
    }
    // The stars that are shown: '*' lit, '-' unlit.
    std::string Stars() const
    {
        std::string signs;
        for (SceneObject* star : FindObjectInChildren(_list->GetSceneObject(), "Row")->Children())
            if (star->IsActive())
                signs += FindObjectInChildren(star, "On")->IsActive() ? '*' : '-';
        return signs;
    }
    // Counts active children alone, so rows that exist but are switched off do not matter.
    static int Shown(const Component* owner, const char* layout)
    {
        return int(std::ranges::count_if(FindObjectInChildren(owner->GetSceneObject(), layout)->Children(),
            [](const SceneObject* row) { return row->IsActive(); }));
    }

    FakePlayer _player;
    Handle<RarityBreakResultStarList> _list;
};

} // namespace

TEST_F(RarityBreakResultTest, StarsAtRest)
{
    _list = Make<RarityBreakResultStarList>("kit/RarityBreakStars");
    // The same list is used for all rows, so stars of an earlier row must disappear again. With 5
    // of 4 the lit ones stop at the four that there are.
    const std::tuple<int, int, std::string> cases[] = {{3, 5, "***--"}, {5, 4, "****"}, {0, 2, "--"}};
    for (const auto& [now, most, shown] : cases)
    {
        _list->NormalDisp(now, most);
        RunFrames(3);
        EXPECT_EQ(Stars(), shown) << now << " of " << most;
    }
}

TEST_F(RarityBreakResultTest, TheNewStarLightsUpAfterTheOthers)
{
    _list = Make<RarityBreakResultStarList>("kit/RarityBreakStars");
    int calls = 0;
    // The fourth star is the new one. After 4 * 2 + 31 = 39 frames three are lit and nobody has
    // been called; 8 frames later the fourth is lit and the callback has run once.
    _list->Run(_list->PlayIn(4, 5, {Always, [&calls] { ++calls; }}));
    RunFrames(4 * 2 + 31);
    EXPECT_EQ(Stars(), "***--");
    EXPECT_EQ(calls, 0);
    RunFrames(8);
    EXPECT_EQ(Stars(), "****-");
    EXPECT_EQ(calls, 1);

    _canvas->SetActive(false); // nobody can see them: nothing to wait for
    // Stepped by hand, so that it moves on although the canvas is inactive; three updates must be
    // enough to end it.
    Coroutine hidden;
    hidden.Start(_list->PlayMove());
    for (int i = 0; i < 3; ++i)
        hidden.Update();
    EXPECT_TRUE(hidden.IsCompleted());
}

TEST_F(RarityBreakResultTest, WhatANewStarBrings)
{
    const auto status = Make<RarityBreakResultStatus>("kit/RarityBreakStatus");
    // The gain is looked up in the growth rows of the coat, so the test follows the design data.
    // If it were 0, the last comparison would not tell the two totals apart.
    int64_t gained = 0;
    const auto& master = MasterdataAccessor::Instance();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(Tallier);
    for (const auto& growth : master.Get<MstPlayerRarityGrowthRecord>().GetSet(style->RarityGrowthId))
        if (growth->Rarity == 4)
            gained = growth->AddPanelPoint;
    ASSERT_GT(gained, 0);

    status->Initialize(Tallier, 3, 3, 0, false); // no star more
    EXPECT_EQ(Shown(status, "Params"), 0);

    status->Initialize(Tallier, 3, 4, 0, false);
    EXPECT_EQ(TextOf(status, "Gain"), "+" + std::to_string(gained));
    const int64_t total = std::stoll(TextOf(status, "Total"));
    EXPECT_GT(Shown(status, "Params"), 0);
    EXPECT_LE(Shown(status, "Abilities"), RarityBreakResultStatus::MaxPanelCount);

    // The flag is all that differs from the call before, so the total must be smaller by just the
    // gain.
    status->Initialize(Tallier, 3, 4, 0, true); // the points are there already
    EXPECT_EQ(std::stoll(TextOf(status, "Total")), total - gained);
}
