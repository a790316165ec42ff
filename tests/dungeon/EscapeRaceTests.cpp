/*
 * Drives the escape race with plain numbers, without a scene, and checks its clock, the line that
 * moves up behind the players, and the time limit. Time passes in two ways that must agree: frame
 * by frame, through CalcEscapeTime and then UpdateEscapeLine, or in one leap, through AddTime and
 * then UpdateCurrentEscapeLine. The fixture begins a race with the sample cave, and some tests
 * begin it anew with other data.
 */
#include "dungeon/escape/EscapeRace.hpp"
#include "escape/EscapeResultItem.hpp"

using namespace App;

namespace
{

constexpr float AFrame = 1 / 30.0f;

// 0 to 20 from 30 to 70 s, then 40 from 100 to 110 s.
Ref<EscapeSettingData> Cave()
{
    const auto cave = MakeRef<EscapeSettingData>();
    cave->TimeLimit = 200;
    // An entry holds the goal, the second at which the line sets out, and the seconds it takes.
    cave->LineDataList = {{20, 30, 40}, {40, 100, 10}};
    return cave;
}

class RaceTest : public testing::Test
{
protected:
    RaceTest() { _race.Begin(Cave()); }
    // Half a frame of tolerance keeps rounding in the summed time from adding a frame too many.
    // The clock moves before the line, which follows it.
    void RunTo(float time, float frame = AFrame)
    {
        while (_race.GetPlayTime() < time - frame / 2)
        {
            _race.CalcEscapeTime(frame);
            _race.UpdateEscapeLine(frame);
        }
    }

    EscapeRace _race;
};

} // namespace

TEST_F(RaceTest, TheLineWaitsAtEachGoal)
{
    // At 50 s the line has run 20 of its 40 seconds, so it is at 10; at 105 s it is at 20 + 20 * 5
    // / 10 = 30. At 71 s it rests at 20, but the goal is already the next one, 40. After the last
    // step the goal is 0.
    const struct
    {
        float Time, Line;
        int32_t Goal;
    } cases[] = {
        {29, 0, 20}, {50, 10, 20}, {60, 15, 20}, {71, 20, 40}, {99, 20, 40}, {105, 30, 40}, {112, 40, 0}, {190, 40, 0}};
    for (const auto& [time, line, goal] : cases)
    {
        RunTo(time);
        EXPECT_NEAR(_race.GetCurrentEscapeLine(), line, 0.1f) << time;
        EXPECT_EQ(_race.GetGoalLine(), goal) << time;
        EscapeRace fought; // the same time, but somewhere else
        fought.Begin(Cave());
        fought.AddTime(time);
        fought.UpdateCurrentEscapeLine();
        EXPECT_NEAR(fought.GetCurrentEscapeLine(), line, 0.1f) << time << " after a fight";
    }
}

// The line itself is still allowed and only what is below it is lost: 20 holds, 19.9 doesn't.
// Frames of 7 s show that a long step doesn't carry the line past its goal.
TEST_F(RaceTest, NobodyLosesBeyondTheGoal)
{
    for (const float frame : {AFrame, 7.0f}) // however slow the device is
    {
        _race.Begin(Cave());
        while (_race.GetPlayTime() < 95)
        {
            RunTo(_race.GetPlayTime() + frame, frame);
            EXPECT_FALSE(_race.IsInDeadArea(20)) << _race.GetPlayTime();
        }
        EXPECT_TRUE(_race.IsInDeadArea(19.9f));
    }
}

TEST_F(RaceTest, DangerIsBehindTheNextGoal)
{
    EXPECT_TRUE(_race.IsDangerArea(19.9f));
    EXPECT_FALSE(_race.IsDangerArea(20));
    RunTo(72);
    EXPECT_TRUE(_race.IsDangerArea(20));
    RunTo(112);
    EXPECT_FALSE(_race.IsDangerArea(0)) << "the last step is over";
}

TEST_F(RaceTest, AnHourglassHoldsTheClockAlsoInAFight)
{
    _race.CalcEscapeTime(10);
    _race.AddItemStopTime(20);
    // 15 of the 20 held seconds go by and the clock stays at 10. Of the next 8, the remaining 5
    // are held and 3 count, which makes 13.
    _race.CalcEscapeTime(15);
    EXPECT_EQ(_race.GetPlayTime(), 10);
    _race.AddTime(8); // five of them held
    EXPECT_EQ(_race.GetItemStopTime(), 0);
    EXPECT_EQ(_race.GetPlayTime(), 13);
}

TEST_F(RaceTest, TheLimitItselfIsInTime)
{
    _race.AddTime(200);
    EXPECT_FALSE(_race.IsEscapeTimeOver());
    _race.AddTime(0.1f);
    EXPECT_TRUE(_race.IsEscapeTimeOver());
    const auto endless = Cave();
    // A limit of 0 means none, and it also turns the dead area off. A race without data never ends
    // and has no danger.
    endless->TimeLimit = 0;
    _race.Begin(endless);
    _race.AddTime(1000);
    _race.UpdateCurrentEscapeLine();
    EXPECT_FALSE(_race.IsEscapeTimeOver() || _race.IsInDeadArea(0));
    _race.Begin(nullptr);
    _race.AddTime(1000);
    _race.UpdateEscapeLine(1);
    EXPECT_FALSE(_race.IsEscapeTimeOver() || _race.IsInDeadArea(0) || _race.IsDangerArea(0));
}

// The line reaches 15 at 30 + 40 * 15 / 20 = 60 s, and 30 at 100 + 10 * 10 / 20 = 105 s. The
// answer is 0 for the start, for a goal at which the line rests, and for what lies beyond the last
// goal.
TEST_F(RaceTest, AFightLastsUntilTheLineIsHere)
{
    const auto cave = Cave();
    for (const auto& [way, time] : {std::pair(15.0f, 60), {10.0f, 50}, {0.0f, 0}, {20.0f, 0}, {30.0f, 105}, {41.0f, 0}})
        EXPECT_EQ(cave->GetReachTime(way), time) << way;
}

TEST(EscapeResult, WhoPicksUpEverythingHasNoTimeBonus)
{
    for (const int64_t percent : {100, 110, 120, 130, 160})
        for (int64_t found = 1; found < 2000; ++found)
        {
            // The extra part is rounded up: 1 found at 110 percent gives (10 + 99) / 100 = 1 more,
            // so 2. That rounding must not show up as a time bonus.
            const int64_t gained = found + (found * (percent - 100) + 99) / 100; // as the server pays
            ASSERT_EQ(EscapeResultItem::GetTimeBonus(gained, found, percent), 0) << found << " at " << percent;
        }
}
