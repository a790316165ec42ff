/*
 * Checks the rules of timed events: their periods, mission steps, contribution points and ranks,
 * layer access and bonuses. Each test sets up its own design rows, with player data where needed,
 * and compares the ids or numbers returned by free functions. Many cases share one convention,
 * that a period includes its start and excludes its end. What happens when two periods overlap
 * depends on the function.
 */
#include "data/rules/common/RuleError.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/rules/event/EventMissions.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/event/MstWalldefenseRecordExtensions.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/progress.hpp"
#include "records/user/ranking.hpp"
#include "records/user/rescue.hpp"
#include "records/user/user_data.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(EventPeriods, OpenAtTheirStartAndCloseAtTheirEnd)
{
    const auto day = [](int d) { return MakeTime(2026, 1, d); };
    MasterdataAccessor master;
    // Events 1 and 2 overlap on day 4. Event 3 starts and ends on day 9, after its RewardEnd, so
    // it can appear among announced events but is neither playable nor rewarding here.
    Put<MstRescueRecord>(master,
        {{.Id = 1, .InfoStart = day(1), .Start = day(3), .End = day(5), .RewardEnd = day(7)},
            {.Id = 2, .InfoStart = day(2), .Start = day(4), .End = day(6), .RewardEnd = day(8)},
            {.Id = 3, .InfoStart = day(2), .Start = day(9), .End = day(9), .RewardEnd = day(8)}});
    const auto table = master.Get<MstRescueRecord>();
    struct Case
    {
        Time Now;
        int64_t Shown, Playable;
        List<int64_t> Rewards;
    };
    // Turns a missing row into 0, so the cases can write 0 where no event is expected.
    const auto idOf = [](const auto& row) { return row ? row->Id : 0; };
    // Home shows the event with the latest InfoStart until RewardEnd, and of 2 and 3, which share
    // day 2, the earlier row wins. Playing lasts from Start to End and takes the first match,
    // hence 1 on day 4 and 2 on day 5, when 1 has closed. Rewards can be collected from Start to
    // RewardEnd, so on day 7 just event 2 is left.
    for (const auto& [now, shown, playable, rewards] :
        {Case{day(1) - Span{1}, 0, 0, {}}, {day(1), 1, 0, {}}, {day(2), 2, 0, {}}, {day(4), 2, 1, {1, 2}},
            {day(5), 2, 2, {1, 2}}, {day(6), 2, 0, {1, 2}}, {day(7), 2, 0, {2}}, {day(8), 0, 0, {}}})
    {
        EXPECT_EQ(idOf(GetPeriodHomeDisplayableLatestOrDefault(table, now)), shown) << now.Ticks;
        EXPECT_EQ(idOf(GetPeriodPlayable(table, now)), playable) << now.Ticks;
        EXPECT_EQ(Ids(GetPeriodRewardReceivable(table, now)), rewards) << now.Ticks;
    }
    // The newest InfoStart comes first, and the tie between 2 and 3 keeps 2 in front.
    EXPECT_EQ(Ids(GetInfoStartToRewardEndList(table, day(4))), (List<int64_t>{2, 3, 1}));
}

TEST(EventMissions, ShowTheCurrentStep)
{
    MasterdataAccessor master;
    // Steps are stored out of order and must be taken by SubId. The 99 of set 402 shares the
    // mission id and must not leak into set 401.
    Put<MstWdMissionSetRecord>(master,
        {{.Id = 401, .MissionId = 1, .SubId = 3, .ClearCount = 30},
            {.Id = 401, .MissionId = 1, .SubId = 1, .ClearCount = 10},
            {.Id = 401, .MissionId = 1, .SubId = 2, .ClearCount = 20},
            {.Id = 402, .MissionId = 1, .SubId = 1, .ClearCount = 99}});
    struct Case
    {
        int64_t Count;
        bool IsNextOnEqual;
        int64_t Target;
    };
    // The target is the first step not yet passed. At a count of 10, the flag decides whether the
    // reached step 10 or the next one, 20, is shown. Past the last step the target stays at 30,
    // and the count is not capped: 99 is returned as 99.
    for (const auto& [count, isNextOnEqual, target] : {Case{5, false, 10}, {10, false, 10}, {10, true, 20},
             {25, false, 30}, {30, false, 30}, {30, true, 30}, {99, false, 30}})
        EXPECT_EQ(GetFractionByTotalCountWithoutRewardState(
                      master.Get<MstWdMissionSetRecord>(), 401, 1, count, isNextOnEqual),
            std::pair(count, target));
    // For a mission without steps both numbers are 0, and the count of 5 is dropped.
    EXPECT_EQ(GetFractionByTotalCountWithoutRewardState(master.Get<MstWdMissionSetRecord>(), 401, 2, 5, false),
        (std::pair<int64_t, int64_t>(0, 0)));
    const MstWdMissionRecord mission{.Id = 1};
    EXPECT_EQ(GetMissionSetRecord(&mission, master, 2, 401)->ClearCount, 20);
    EXPECT_FALSE(GetMissionSetRecord(&mission, master, 2, 402));
}

TEST(Contribution, CountsRankingsOnceTheirRewardsAreOut)
{
    const Time now = MakeTime(2026, 1, 1);
    MasterdataAccessor master;
    // RewardStart has to lie before now: rescue 1, which starts at this very moment, does not
    // count yet, while rescue 2, one tick earlier, does.
    Put<MstRescueRecord>(master,
        {{.Id = 1, .RewardStart = now, .ContributionEventId = 5},
            {.Id = 2, .RewardStart = now - Span{1}, .ContributionEventId = 5}, {.Id = 3, .ContributionEventId = 6}});
    Put<MstEscapeRecord>(master, {{.Id = 1, .ContributionEventId = 5}});
    using Type = ContributionPointData::ContributionPointTypeEnum;
    const auto rescue = MstEventTypeEnum::Rescue, escape = MstEventTypeEnum::Escape;
    // The points are powers of two, so the sum tells exactly which rows were counted. Left out are
    // 2 for another contribution event, 4 for the Invalid type, 8 for rewards not yet out, 32
    // because rescue 3 belongs to event 6, and 128 because there is no escape 2.
    const auto points = Records<ContributionPointData>({{5, Type::Mission, {}, 0, 1}, {6, Type::Mission, {}, 0, 2},
        {5, Type::Invalid, {}, 0, 4}, {5, Type::Ranking, rescue, 1, 8}, {5, Type::Ranking, rescue, 2, 16},
        {5, Type::Ranking, rescue, 3, 32}, {5, Type::Ranking, escape, 1, 64}, {5, Type::Ranking, escape, 2, 128}});
    int64_t sum = 0;
    for (const auto& point : CalcContribution::GetEnablePoints(master, 5, points, now))
        sum += point->Point;
    EXPECT_EQ(sum, 1 + 16 + 64);
}

TEST(Contribution, ReachesRanks)
{
    MasterdataAccessor master;
    using enum MstContributionRankEnum;
    // C and B share the border of 100, and by points the higher rank wins, so C can be found by
    // rank alone.
    Put<MstContributionRankSettingRecord>(master,
        {{.Id = 1, .Rank = ARank, .NextPeriodBorder = 300}, {.Id = 1, .Rank = DRank, .NextPeriodBorder = 50},
            {.Id = 1, .Rank = CRank, .NextPeriodBorder = 100}, {.Id = 1, .Rank = BRank, .NextPeriodBorder = 100}});
    const MstContributionEventRecord event{.ContributionRankSetting = 1}, empty{.ContributionRankSetting = 2};
    // Points below the lowest border still give the lowest rank: -5 and 10 are both under 50 and
    // yield D.
    for (const auto& [point, rank] :
        {std::pair(-5, DRank), {10, DRank}, {99, DRank}, {100, BRank}, {299, BRank}, {300, ARank}, {9999, ARank}})
        EXPECT_EQ(GetRankSettingRecordByPoint(&event, master, point)->Rank, rank) << point;
    EXPECT_FALSE(GetRankSettingRecordByPoint(&empty, master, 10));
    EXPECT_EQ(GetRankSettingRecordByRank(&event, master, CRank)->NextPeriodBorder, 100);

    const auto day = [](int d) { return MakeTime(2026, 1, d); };
    // On day 4 events 3 and 4 are both open, which raises a RuleError instead of choosing one as
    // the rescue lookup does. Event 0 ends at the moment it starts and is never open.
    Put<MstContributionEventRecord>(master,
        {{.Id = 0, .Start = day(4), .End = day(4)}, {.Id = 1, .Start = day(1), .End = day(2)},
            {.Id = 2, .Start = day(2), .End = day(3)}, {.Id = 3, .Start = day(3), .End = day(5)},
            {.Id = 4, .Start = day(4), .End = day(5)}});
    const auto table = master.Get<MstContributionEventRecord>();
    EXPECT_EQ(GetPeriodPlayable(table, day(2))->Id, 2);
    EXPECT_FALSE(GetPeriodPlayable(table, day(5)));
    EXPECT_THROW(GetPeriodPlayable(table, day(4)), RuleError);
    // Event 2 ends on day 3, exactly when event 3 starts, and counts as the previous one.
    EXPECT_EQ(GetPreviousEventRecord(table.Get(3), table)->Id, 2);
    EXPECT_FALSE(GetPreviousEventRecord(table.Get(1), table));
}

TEST(RescueLayers, WaitForTheEasierOneAndForAQuest)
{
    using enum RescueFloorClearState;
    const MstRescueLayerRecord easy{.Id = 1, .RescueId = 201, .LayerType = MstRescueLayerTypeEnum::Easy},
        normal{.Id = 2, .RescueId = 201, .LayerType = MstRescueLayerTypeEnum::Normal, .EntryCondition = 5};
    MasterdataAccessor master;
    Put<MstRescueLayerRecord>(master, {easy, normal});
    Put<MstRescueLayerFloorRecord>(master, {{.Id = 1, .FloorIdx = 1}, {.Id = 1, .FloorIdx = 2}});
    Put<MstEventEntryConditionRecord>(master, {{.Id = 5, .ClearQuestId = 7}});
    UserData player;
    EXPECT_TRUE(IsLayerOpen(easy, player, master));
    // The normal layer needs both floors of the easy layer and one win in quest 7. RESETTED counts
    // as cleared just like CLEARED, so a reset does not lock the layer again.
    for (const auto& [second, wins, isOpen] :
        {std::tuple(INVALID, 1, false), {CLEARED, 0, false}, {CLEARED, 1, true}, {RESETTED, 1, true}})
    {
        player.RescueClears = Records<RescueClearData>({{.LayerId = 1, .FloorId = 1, .FloorClearState = RESETTED},
            {.LayerId = 1, .FloorId = 2, .FloorClearState = second}});
        player.Quests = Records<QuestData>({{.QuestId = 7, .ClearCnt = wins}});
        EXPECT_EQ(IsLayerOpen(normal, player, master), isOpen) << int(second) << " " << wins;
    }
    // The last case left the layer open. Removing the entry of floor 2 closes it, so a floor
    // without player data counts as not cleared.
    player.RescueClears.pop_back();
    EXPECT_FALSE(IsLayerOpen(normal, player, master));
}

TEST(Events, CountTheirBonuses)
{
    MasterdataAccessor master;
    const MstWdRecord wd{.Id = 401};
    Put<MstWdStyleBonusRecord>(master,
        {{.Id = 401, .StyleId = 11, .BonusSettingId = 1}, {.Id = 401, .StyleId = 12, .BonusSettingId = 2},
            {.Id = 401, .StyleId = 13, .BonusSettingId = 404}});
    Put<MstWdStyleBonusSettingRecord>(master, {{.Id = 1, .ChainNum = 1}, {.Id = 2, .ChainNum = 2}});
    // Style 11 occurs twice and counts twice: 1 + 2 + 1 = 4. Style 13 points to a missing setting
    // and 99 has no bonus row, so both add nothing.
    EXPECT_EQ(GetStyleBonusNum(&wd, master, {11, 12, 11, 13, 99}), 4);
    const auto apostle = MstWdEnemyTypeEnum::Apostle;
    Put<MstWdEnemyRecord>(master,
        {{.Id = 401, .EnemyType = apostle, .EnemySetId = 7}, {.Id = 401, .EnemySetId = 8},
            {.Id = 401, .EnemyType = apostle, .EnemySetId = 7}, {.Id = 401, .EnemyType = apostle, .EnemySetId = 9}});
    // Sets are listed once each, although 7 occurs in two rows, and set 8 is skipped because its
    // enemy is not an Apostle.
    EXPECT_EQ(GetApostleEnesetId(&wd, master), (List<int64_t>{7, 9}));

    const MstRescueRecord rescue{.Id = 201};
    Put<MstRescueSpiritBonusRecord>(master, {{.Id = 201, .SpiritId = 40, .BonusSettingId = 1}});
    Put<MstRescueSpiritBonusSettingRecord>(
        master, {{.Id = 1, .LimitBreak = 1, .PointUpPercent = 10}, {.Id = 1, .LimitBreak = 5, .PointUpPercent = 50}});
    // The row is found by the limit break count plus one: 0 reads LimitBreak 1 and 4 reads
    // LimitBreak 5. A count of 5 would need row 6, so the bonus is 0, as it is for spirit 41,
    // which has no bonus row.
    for (const auto& [spiritId, limitBreakCnt, percent] : {std::tuple(40, 0, 10), {40, 4, 50}, {40, 5, 0}, {41, 0, 0}})
        EXPECT_EQ(GetSpiritBonus(&rescue, master, spiritId, limitBreakCnt), percent)
            << spiritId << " " << limitBreakCnt;
}
