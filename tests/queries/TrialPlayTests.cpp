/*
 * Checks which trial plays a player is offered, which step comes next in each, and which style is
 * shown for them. The sets carry the dates, the trial play rows their steps, and the player's data
 * the last step done. All queries read the time from the context, so moving its clock changes
 * their answers together.
 */
#include "data/queries/event/MstTrialPlaySetRecordExtensions.hpp"
#include "records/master/gacha.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(TrialPlay, ListsWhatIsOpenAndUnfinished)
{
    MasterdataAccessor master;
    const Time start = MakeTime(2026, 1, 1), early = MakeTime(2026, 2, 1), late = MakeTime(2026, 3, 1);
    constexpr int64_t LateStyle = 100, EarlyStyle = 200;
    Put<MstTrialPlaySetRecord>(master,
        {{.Id = 1, .Start = start, .End = late, .StyleId = LateStyle},
            {.Id = 3, .Start = start, .End = early, .StyleId = 300},
            {.Id = 2, .Start = start, .End = early, .StyleId = EarlyStyle},
            {.Id = 4, .Start = start, .End = early, .StyleId = 400}});
    // Of the third one a step is missing: no step comes next.
    Put<MstTrialPlayRecord>(master,
        {{.Id = 1, .Step = 1}, {.Id = 1, .Step = 2}, {.Id = 2, .Step = 1}, {.Id = 3, .Step = 3}, {.Id = 4, .Step = 1}});
    FakePlayer player;
    // Of set 1 the second step remains. Set 4 has a single step, which is done, so it drops out.
    player.Data.TrialPlayDatas =
        Records<TrialPlayData>({{.TrialPlayId = 1, .TrialPlayStep = 1}, {.TrialPlayId = 4, .TrialPlayStep = 1}});

    auto context = player.Context(master, MakeTime(2026, 1, 15));
    // The set that ends first comes first, and sets with the same end go by id: 2 and 3, then 1.
    EXPECT_EQ(Ids(GetPlayableTrialPlaySetRecords(context)), (List<int64_t>{2, 3, 1}));
    const auto steps = GetPlayableTrialPlayRecord(context);
    // Set 3 counts as playable but has no step to offer, so this list can be shorter than the one
    // of sets.
    EXPECT_EQ(Ids(steps), (List<int64_t>{2, 1}));
    EXPECT_EQ(steps.back()->Step, 2);
    EXPECT_EQ(GetPlayableTrialPlayEarliestTime(context), early);
    // The style is that of the first set in the list.
    EXPECT_EQ(GetDisplayStyleId(context), EarlyStyle);

    context.FixedTime = early; // the end is no longer open
    EXPECT_EQ(Ids(GetPlayableTrialPlaySetRecords(context)), List<int64_t>{1});
    EXPECT_EQ(GetDisplayStyleId(context), LateStyle);
}
