/*
 * Checks how drama chapters are sorted into kinds, when the story of an event is open, and how
 * points of a bond open scenes. The chapter queries read the fields of one record, and for events
 * also the dates in the master tables and the player's context. The bond queries work on a set of
 * steps, or follow a scene through its condition set to its conditions. Tables are filled out of
 * order in places, so results may not lean on the order of insertion.
 */
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/rescue.hpp"
#include "records/master/story_tour.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstEventTypeEnum;

TEST(Story, BelongsToALayerAPersonOrAnEvent)
{
    const std::pair<MstDramaChapterRecord, const char*> cases[] = {{{.WorldLayerId = 5, .EventType = Normal}, "main"},
        {{}, "world"}, {{.EventType = Normal, .CharaId = 12}, "side"},
        {{.WorldLayerId = 5, .EventType = Rescue, .EventId = 4}, "event"}, {{.EventType = Rescue}, ""}};
    // The names of all kinds that answer yes are joined, so a chapter that fell into two kinds
    // would show as, say, "mainevent". A layer id does not make a rescue chapter a main story, and
    // a rescue chapter without an event id is of no kind at all.
    for (const auto& [chapter, kind] : cases)
        EXPECT_EQ(std::string(IsMainStory(&chapter) ? "main" : "") + (IsWorldQuest(&chapter) ? "world" : "")
                + (IsSideStory(&chapter) ? "side" : "") + (IsEventStory(&chapter) ? "event" : ""),
            kind);
}

TEST(Story, OfAnEventIsOpenToItsLastMoment)
{
    struct Diver : FakePlayer
    {
        bool IsLocked = false;
        // Replaces the player's own answer, so the lock can be switched in the middle of the test.
        bool IsFunctionLocked(MstEventTypeEnum) const override { return IsLocked; }
    } diver;
    const Time start = MakeTime(2030, 5, 1), end = MakeTime(2030, 5, 2);
    MasterdataAccessor master;
    Put<MstRescueRecord>(master, {{.Id = 4, .Start = start, .End = end}});
    Put<MstStoryTourRecord>(master, {{.Id = 4, .Start = start, .End = end}});
    const MstDramaChapterRecord chapter{.EventType = Rescue, .EventId = 4}, tour{.EventType = StoryTour, .EventId = 4};
    // The context is built anew on each call and the diver is captured by reference, so a later
    // change of IsLocked is seen.
    const auto isOpen = [&](Time now) { return IsEventStoryOpen(&chapter, diver.Context(master, now)); };
    const auto isOver = [&](Time now) { return IsEventStoryEnd(&chapter, diver.Context(master, now)); };
    // Both ends are inclusive for being open, while being over starts at the end itself. Code that
    // needs one state or the other must choose which to ask first.
    EXPECT_TRUE(isOpen(start) && isOpen(end));
    EXPECT_FALSE(isOpen(start - Span{1}) || isOpen(end + Span{1}));
    EXPECT_FALSE(isOver(end - Span{1}));
    EXPECT_TRUE(isOver(end)) << "in its last moment it is both";
    // The tour has a row with the same dates, so it is its event type and not the time that keeps
    // it closed here.
    EXPECT_FALSE(IsEventStoryOpen(&tour, diver.Context(master, start)));
    diver.IsLocked = true;
    EXPECT_FALSE(isOpen(start));
}

TEST(Story, BondsOpenItStepByStep)
{
    MasterdataAccessor master;
    Put<MstDramaSceneConditionBondStepRecord>(master,
        {{.Id = 1, .StepNo = 2, .Bond = 250}, {.Id = 1, .StepNo = 1, .Bond = 100},
            {.Id = 1, .StepNo = 3, .Bond = 500}});
    const auto table = master.Get<MstDramaSceneConditionBondStepRecord>();
    const struct
    {
        int64_t Points;
        int32_t Reached;
        int64_t Above, AtLeast;
        float Gauge;
    } cases[] = {{50, 0, 100, 100, 0.5f}, {250, 2, 500, 250, 1}, {300, 2, 500, 500, 0.2f}, {600, 3, 500, 500, 1}};
    // With steps at 100, 250 and 500, the two thresholds differ when a step is met exactly: at 250
    // one gives the next step, 500, the other 250 itself. The gauge runs from the step before to
    // that second threshold, so 300 gives (300 - 250) / (500 - 250) = 0.2, and 250 shows a full
    // gauge, not an empty one. Past the last step both stay at 500 and the gauge stays full.
    for (const auto& [points, reached, above, atLeast, gauge] : cases)
    {
        EXPECT_EQ(GetConditionClearNum(table, 1, points), reached) << points;
        EXPECT_EQ(GetMoreThanShresholdBondNum(table, 1, points), above) << points;
        EXPECT_EQ(GetMoreShresholdBondNum(table, 1, points), atLeast) << points;
        EXPECT_FLOAT_EQ(GetCurrentPointCollectRate(table, 1, points), gauge) << points;
    }
    EXPECT_EQ(GetCurrentPointCollectRate(table, 2, 50), 1) << "a set without steps";
}

TEST(Story, OfABondIsFoundByItsPerson)
{
    using enum MstDramaSceneConditionTypeEnum;
    constexpr auto Origin = MstQuestDifficultyEnum::Origin, Another = MstQuestDifficultyEnum::Another;
    MasterdataAccessor master;
    Put<MstDramaSceneRecord>(master,
        {{.Id = 1, .ChapterId = 10, .ConditionSetId = 1}, {.Id = 2, .ChapterId = 11, .ConditionSetId = 1},
            {.Id = 3, .ChapterId = 10, .ConditionSetId = 2}, {.Id = 4, .ChapterId = 10, .ConditionSetId = 3}});
    // Set 2 has two conditions: the bond with person 7 and a place that opens on the Another
    // difficulty. Scene 3 uses it and so depends on the difficulty asked for.
    Put<MstDramaSceneConditionSetRecord>(master,
        {{.Id = 1, .ConditionId = 1}, {.Id = 2, .ConditionId = 1}, {.Id = 2, .ConditionId = 2},
            {.Id = 3, .ConditionId = 3}});
    Put<MstDramaSceneConditionRecord>(master,
        {{.Id = 1, .ConditionType = TotalBond, .CharaId = 7},
            {.Id = 2, .ConditionType = OpenMapPlace, .Difficulty = Another},
            {.Id = 3, .ConditionType = TotalBond, .CharaId = 8}});
    EXPECT_EQ(Ids(GetCharaBondDramaList(master, Origin, 10, 7)), List<int64_t>{1}) << "the night is closed by day";
    // Scene 4 stays out because its bond is with person 8, and scene 2 because it is in chapter
    // 11. The extra parentheses keep the macro from splitting the list at its comma.
    EXPECT_EQ(Ids(GetCharaBondDramaList(master, Another, 10, 7)), (List<int64_t>{1, 3}));
    // Chapter 0 lifts the limit on chapters but not the one on difficulty, so scene 3 is still
    // missing.
    EXPECT_EQ(Ids(GetCharaBondDramaList(master, Origin, 0, 7)), (List<int64_t>{1, 2})) << "of all chapters";
}
