/*
 * Feeds times and places by hand to the displays of an escape and checks what they show. The
 * display of time asks the fixture where the player is, so changing the place is enough to move
 * them, and the lines of the cave decide whether that place is safe. Time has to move from frame
 * to frame, as a standing time counts as stopped.
 */
#include "battle/hud/escape/DungeonEscapeClock.hpp"
#include "battle/hud/escape/DungeonEscapeTime.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Template.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Label.hpp"
#include "tests/battle/BattleCanvasTest.hpp"
#include "tests/Texts.hpp"

using namespace App;

namespace
{

class EscapeHudTest : public BattleCanvasTest, public Tracked
{
protected:
    void SetUp() override
    {
        BattleCanvasTest::SetUp();
        _cave->LineDataList = {{20, 30, 40}, {40, 100, 10}};
        _time = Make<DungeonEscapeTime>("events/EscapeTime");
        _time->SetUp({.EscapeSettingData = _cave,
            .GetPlayerPos = {this, [this] { return _place; }},
            .IsPlay = {this, [] { return true; }}});
    }
    void ShowTime(float time)
    {
        // Three frames with slightly growing times keep the display from seeing a clock that
        // stands. The last one is 0.02 above the time asked for, which decides the whole seconds
        // shown.
        for (int i = 0; i < 3; ++i)
        {
            _time->SetTime(time + float(i) / 100);
            RunFrames(1);
        }
    }
    bool IsShown(const char* name) const { return FindObjectInChildren(_canvas, name)->IsActiveInTree(); }

    Ref<EscapeSettingData> _cave = MakeRef<EscapeSettingData>();
    Vector2 _place{10, 35};
    Handle<DungeonEscapeTime> _time;
};

} // namespace

TEST_F(EscapeHudTest, WhoeverIsBehindTheGoalIsWarned)
{
    const struct
    {
        float Time, Way;
        const char *Alert, *Safe; // what is counted
        bool IsWarned, IsMoving;
    } cases[] = {
        {5, 10, "24", "", true, false},
        {5, 20, "", "94", false, false},
        {35, 10, "", "", false, true},
        {35, 25, "", "64", false, false},
        {80, 25, "19", "", true, false},
        {102, 25, "", "", false, true},
        {120, 45, "", "0", false, false},
    };
    for (const auto& [time, way, alert, safe, isWarned, isMoving] : cases)
    {
        _place.X = way;
        ShowTime(time);
        RunFrames(10); // what isn't needed any more has left
        ShowTime(time);
        EXPECT_EQ(IsShown("SafeArea"), *safe != 0) << time << ", " << way;
        EXPECT_EQ(IsShown("Warning"), isWarned) << time << ", " << way;
        EXPECT_EQ(IsShown("Danger"), isMoving) << time << ", " << way;
        if (*alert)
            EXPECT_EQ(TextOf(_canvas, "AlertTimeText"), alert);
        if (*safe)
            EXPECT_EQ(TextOf(_canvas, "TimeText"), safe);
    }
    _cave->IsVertical = true; // 35 cells to the south it is safe at first
    ShowTime(5);
    EXPECT_TRUE(IsShown("SafeArea"));
}

TEST_F(EscapeHudTest, AClockThatStandsSaysSo)
{
    const Handle<DungeonEscapeClock> clock = Make<DungeonEscapeClock>("events/EscapeClock");
    clock->SetUp(false);
    const auto mark = FindObjectInChildren(clock->GetSceneObject(), "Stop")->Get<CanvasGroup>();
    float time = 1;
    const auto run = [&](int frames, bool isRunning)
    {
        for (; frames > 0; --frames)
        {
            // Both displays get the same time in each frame, and while it stands they get the same
            // value again.
            time += isRunning ? 0.03f : 0;
            clock->SetTime(time);
            _time->SetTime(time);
            RunFrames(1);
        }
    };
    for (int round = 0; round < 3; ++round)
    {
        run(20, true);
        EXPECT_EQ(mark->Opacity, 0) << round;
        EXPECT_FALSE(_time->IsStop());
        // Five frames without progress must not count as a stop, but 25 in a row must. Three
        // rounds show that the mark also goes away again.
        run(5, false);
        EXPECT_EQ(mark->Opacity, 0) << "it may be a slow frame";
        EXPECT_FALSE(_time->IsStop());
        run(20, false);
        EXPECT_EQ(mark->Opacity, 1) << round;
        EXPECT_TRUE(_time->IsStop());
    }
    // The last round ended with the mark shown. Being switched off and on in that state must not
    // leave it stuck once time runs.
    clock->GetSceneObject()->SetActive(false);
    clock->GetSceneObject()->SetActive(true);
    run(20, true);
    EXPECT_EQ(mark->Opacity, 0) << "after a window that hid it";
}
