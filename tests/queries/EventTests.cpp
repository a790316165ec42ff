/*
 * Checks the queries behind timed events: when they are open, which rewards a place, grade or rank
 * earns, which wave or boss is due, and what gachas and exchanges hold or cost. A test puts in the
 * master rows, and mostly a FakePlayer turns them, the player's data and a chosen moment into the
 * context that a query reads. That moment is passed in explicitly wherever the result depends on
 * time, so the borders can be tested to the tick. Many tables are put in out of order, because the
 * queries have to sort or search by key and not by position.
 */
#include "data/queries/event/MstCommonEventRecordExtensions.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/shop.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/ranking.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(Event, SomeAreStillOpenAtTheirEnd)
{
    MasterdataAccessor master;
    // The events share one start and one end, so the cases below differ only in how a query treats
    // the borders.
    const Time start = MakeTime(2026, 1, 1), end = MakeTime(2026, 2, 1);
    Put<MstCommonEventRecord>(master, {{.Id = 1, .Start = start, .End = end}});
    Put<MstEscapeRecord>(master, {{.Id = 1, .InfoStart = start, .Start = start, .End = end, .RewardEnd = end}});
    Put<MstRescueRecord>(master, {{.Id = 1, .InfoStart = start, .Start = start, .End = end, .RewardEnd = end}});
    Put<MstSeasonChallengeRecord>(master, {{.Id = 1, .Start = start, .End = end}});
    // Start equals End here, so the tour is shown from InfoStart but can be played at one single
    // moment, which the last two checks use.
    Put<MstStoryTourRecord>(master, {{.Id = 1, .InfoStart = start, .Start = end, .End = end, .RewardEnd = end}});
    Put<MstWdRecord>(master, {{.Id = 1, .Start = start, .End = end}});
    Put<MstWdWaveScheduleRecord>(master, {{.Id = 1, .Start = start, .End = end}});
    Put<MstShopExchangeRecord>(master,
        {{.Id = 1,
            .ShopExchangeType = MstShopExchangeTypeEnum::Exchange,
            .ShopEventType = MstEventTypeEnum::Normal,
            .Start = start,
            .End = end}});
    // The shop case asks for item 5, and this row ties that item to exchange 1.
    Put<MstShopExchangeItemRecord>(master, {{.Id = 1, .ItemId = 5}});
    const auto rescues = master.Get<MstRescueRecord>();
    const auto rescue = rescues.Get(1);
    const FakePlayer player;

    struct Case
    {
        const char* What;
        std::function<bool(const QueryContext&)> IsOpen;
        // Tells whether the very moment of End still belongs to the period.
        bool IsOpenAtEnd;
    };
    // The lambdas hold rescues and rescue by reference, so both have to be declared before this
    // table and outlive it.
    const Case cases[] = {
        {"common event", [](const auto& now) { return !GetOpenRecords(now).empty(); }, false},
        {"escape", [](const auto& now) { return GetOpenEscapeRecord(now) != nullptr; }, false},
        {"escape, shown", [](const auto& now) { return GetInfoOpenEscapeRecord(now) != nullptr; }, false},
        {"shop", [](const auto& now) { return GetStarDustExchangeRecord(5, now) != nullptr; }, false},
        {"rescue", [&](const auto& now) { return GetOpenRecord(rescues, now) != nullptr; }, true},
        {"rescue, played", [&](const auto& now) { return IsPlayable(rescue, now); }, true},
        {"rescue, shown", [&](const auto& now) { return IsInfoOpened(rescue, now); }, true},
        {"season challenge", [](const auto& now) { return GetOpenSeasonChallengeRecord(now) != nullptr; }, true},
        {"story tour, shown", [](const auto& now) { return GetInfoStoryTourRecord(now) != nullptr; }, true},
        {"wall defence", [&](const auto& now) { return GetValidRecord(master.Get<MstWdRecord>(), now) != nullptr; },
            true},
        {"wave", [&](const auto& now)
            { return GetValidRecord(master.Get<MstWdWaveScheduleRecord>(), 1, now) != nullptr; }, true},
    };
    for (const auto& [what, isOpen, isOpenAtEnd] : cases)
    {
        // A Span of 1 is a single tick, the smallest step there is. Together the four checks pin
        // both borders: the start is included for all of these queries, and the end only for those
        // marked true.
        EXPECT_FALSE(isOpen(player.Context(master, start - Span{1}))) << what;
        EXPECT_TRUE(isOpen(player.Context(master, start))) << what;
        EXPECT_EQ(isOpen(player.Context(master, end)), isOpenAtEnd) << what;
        EXPECT_FALSE(isOpen(player.Context(master, end + Span{1}))) << what;
    }
    // A period whose start and end coincide is still open for that moment, which only works
    // because the end is included. The reward period is open at the same time.
    EXPECT_TRUE(GetOpenStoryTourRecord(player.Context(master, end)));
    EXPECT_TRUE(GetAcquiredRewardStoryTourRecord(player.Context(master, end)));
}

TEST(Event, RankingRewardsCoverThePlacesUpToTheNextRow)
{
    MasterdataAccessor master;
    // Order is the first place that a row covers, and the row reaches up to the place before the
    // next Order. Orders 1, 2, 3 and 11 thus make the places 1, 2, 3 to 10, and 11 onwards.
    Put<MstEscapeLastRankingRewardRecord>(master,
        {{.Id = 1, .Order = 11, .RewardSet = 4}, {.Id = 1, .Order = 2, .RewardSet = 2},
            {.Id = 1, .Order = 1, .RewardSet = 1}, {.Id = 1, .Order = 3, .RewardSet = 3}});
    Put<MstEscapeRewardSetRecord>(master, {{.Id = 1}, {.Id = 2}, {.Id = 3}, {.Id = 4}});
    const MstEscapeRecord escape{.Id = 1};
    // Place 7 lies between Orders 3 and 11 and gets set 3. Place 500 gets set 4, as the last row
    // has no upper end.
    for (const auto& [place, set] : {std::pair<int64_t, int64_t>{1, 1}, {2, 2}, {7, 3}, {11, 4}, {500, 4}})
        EXPECT_EQ(Ids(GetRewardSetList(&escape, place, master)), List<int64_t>{set}) << "place " << place;
    // Place 0 comes before the lowest Order, so there is no row to fall back on and the list is
    // empty.
    EXPECT_TRUE(GetRewardSetList(&escape, 0, master).empty());
}

TEST(Escape, GradesBringFeathers)
{
    using enum MstEscapeClearRankTypeEnum;
    MasterdataAccessor master;
    // The way to a reward runs from the dungeon to its RankRewardSetId, from there by grade to a
    // RewardSet, and from that to the reward rows.
    Put<MstEscapeDungeonSetRecord>(master, {{.Id = 1, .DungeonId = 5, .RankRewardSetId = 2}});
    Put<MstEscapeClearRankRewardRecord>(
        master, {{.Id = 2, .BorderRank = Srank, .RewardSet = 3}, {.Id = 2, .BorderRank = Arank, .RewardSet = 4}});
    // Reward 99 has no row of its own below and has to be dropped from the list without leaving a
    // gap.
    Put<MstEscapeRewardSetRecord>(master,
        {{.Id = 3, .RewardId = 99}, {.Id = 3, .RewardId = 30}, {.Id = 3, .RewardId = 31}, {.Id = 4, .RewardId = 40}});
    Put<MstRewardRecord>(master,
        {{.Id = 30, .ItemId = 1, .ItemType = MstItemTypeEnum::DungeonItem, .ItemCnt = 0},
            {.Id = 31, .ItemId = 1, .ItemType = MstItemTypeEnum::DungeonItem, .ItemCnt = 7},
            {.Id = 40, .ItemId = 3, .ItemType = MstItemTypeEnum::DungeonItem, .ItemCnt = 7}});
    const MstEscapeRecord escape{.Id = 1};
    EXPECT_EQ(Ids(GetRankRewardList(&escape, master, 5, Srank)), (List<int64_t>{30, 31}));
    // The row with a count of 0 comes first and must not end the search: the 7 comes from the row
    // after it.
    EXPECT_EQ(GetRankRewardFeatherNum(&escape, master, 5, Srank), 7);
    // The A grade does bring a dungeon item, but with ItemId 3, and only ItemId 1 counts as a
    // feather.
    EXPECT_EQ(GetRankRewardFeatherNum(&escape, master, 5, Arank), 0);
    // No row exists for this grade, and none for dungeon 6 on the next line; both give 0 instead
    // of failing.
    EXPECT_EQ(GetRankRewardFeatherNum(&escape, master, 5, Brank), 0);
    EXPECT_EQ(GetRankRewardFeatherNum(&escape, master, 6, Srank), 0);
}

TEST(SeasonChallenge, ChangesItsBossAtMidnightInJapan)
{
    MasterdataAccessor master;
    Put<MstSeasonChallengeBattleSettingRecord>(master,
        {{.Id = 1, .DayOfWeekTypeId = MstDayOfWeekTypeEnum::MONDAY, .EnemySetId = 1},
            {.Id = 1, .DayOfWeekTypeId = MstDayOfWeekTypeEnum::TUESDAY, .EnemySetId = 2}});
    const MstSeasonChallengeRecord season{.BattleSettingId = 1};
    const FakePlayer player;
    const auto bossAt = [&](int hour, int minute)
    {
        // 5 January 2026 is a Monday. The hour is in UTC, nine hours behind Japan.
        const Time monday = MakeTime(2026, 1, 5, hour, minute);
        return GetCurrentSeasonChallengeBattleRecord(&season, player.Context(master, monday))->EnemySetId;
    };
    // 14:59 UTC is 23:59 on Monday in Japan, and a minute later it is Tuesday there. Taking the
    // weekday from the UTC date would keep the first boss for nine hours too long.
    EXPECT_EQ(bossAt(14, 59), 1);
    EXPECT_EQ(bossAt(15, 0), 2);
}

TEST(SeasonChallenge, ShowsItsProgressEveryWeekAtTwo)
{
    const auto periods = [](int startHour, int startMinute, Span length)
    {
        MstSeasonChallengeRecord season{.Start = MakeTime(2026, 1, 5, startHour, startMinute)};
        // The end is derived from the start, so that a case only has to name the length.
        season.End = season.Start + length;
        return GetProgressPeriods(&season);
    };
    const Span week{7 * TicksPerDay}, minute{TicksPerMinute};
    // The first period falls on the seventh day after the start, with the hour set to 2.
    EXPECT_EQ(periods(15, 0, week), std::vector{MakeTime(2026, 1, 12, 2)});
    // Only the hour is replaced, the minute stays: 1:30 becomes 2:30. That is an hour after this
    // season's end, so the first period is listed without being compared with the end.
    EXPECT_EQ(periods(1, 30, week), std::vector{MakeTime(2026, 1, 12, 2, 30)});
    // Later periods have to lie before the end. After exactly two weeks the second one coincides
    // with the end and is left out; one more minute lets it in.
    EXPECT_EQ(periods(2, 0, Span{2 * week.Ticks}).size(), 1u);
    EXPECT_EQ(periods(2, 0, Span{2 * week.Ticks + minute.Ticks}).size(), 2u);
    // The list is capped: the first period and 300 more, however long the season lasts.
    EXPECT_EQ(periods(2, 0, Span{9999 * week.Ticks}).size(), 301u);
}

TEST(SeasonChallenge, SomeGearIsStronger)
{
    MasterdataAccessor master;
    Put<MstSeasonChallengeStyleBonusSettingRecord>(master, {{.Id = 1, .StyleId = 10, .BonusAbilitySettingId = 5}});
    Put<MstSeasonChallengeSpiritBonusSettingRecord>(
        master, {{.Id = 2, .SpiritId = 20, .LimitBreakCnt = 2, .BonusAbilitySettingId = 6}});
    // The style leads to setting 5, whose only ability is 0, and so it matches a row and still
    // brings no bonus. The spirit leads to setting 6 with two abilities.
    Put<MstSeasonChallengeStyleBonusAbilitySettingRecord>(
        master, {{.Id = 5, .BonusAbilityId = 0}, {.Id = 6, .BonusAbilityId = 60}, {.Id = 6, .BonusAbilityId = 61}});
    Put<MstAbilityRecord>(master, {{.Id = 60, .ContainerKeyId = 1}, {.Id = 61, .ContainerKeyId = 1}});
    Put<MstAbilityContainerRecord>(master, {{.Id = 1, .ElementId = 1}, {.Id = 1, .ElementId = 2}});
    Put<MstAbilityElementRecord>(master,
        {{.Id = 1, .Effect = MstAbilityEffectEnum::DamageByCondition, .RateValue = 5000},
            {.Id = 2, .Effect = MstAbilityEffectEnum::Buff, .RateValue = 700}});
    const MstSeasonChallengeBattleSettingRecord battle{.StyleBonusSetting = 1, .SpiritBonusSetting = 2};
    const PlayerStyleData style{.StyleId = 10};
    // The two spirits differ only in LimitBreakCnt. It has to match the row exactly: 3 doesn't
    // count as at least 2.
    const SpiritData spirit{.SpiritId = 20, .LimitBreakCnt = 2}, other{.SpiritId = 20, .LimitBreakCnt = 3};
    EXPECT_FALSE(IsSeasonChallengeBonus(&battle, master, &style, &other, nullptr));
    EXPECT_TRUE(IsSeasonChallengeBonus(&battle, master, &style, &spirit, nullptr));
    // Abilities 60 and 61 share a container, which is counted for both: 2 times 5000. Its Buff
    // element with 700 is not part of the sum, as only the DamageByCondition one adds to it.
    EXPECT_EQ(GetSeasonChallengeBonusValue(&battle, master, &style, &spirit, nullptr), 10'000);
}

TEST(WallDefence, KnowsItsWaves)
{
    MasterdataAccessor master;
    const auto at = [](int hour, int minute = 0) { return MakeTime(2026, 1, 5, hour, minute); };
    Put<MstWdWaveScheduleRecord>(master,
        {{.Id = 1, .SubId = 1, .Start = at(1), .End = at(2)}, {.Id = 1, .SubId = 3, .Start = at(5), .End = at(6)},
            {.Id = 1, .SubId = 2, .Start = at(3), .End = at(4)}});
    const auto waves = master.Get<MstWdWaveScheduleRecord>();
    const FakePlayer player;
    // Writes "no wave" as 0, which no SubId here uses.
    const auto noOf = [](const auto& wave) { return wave ? wave->SubId : 0; };
    struct Case
    {
        Time Now;
        // LastEnded is asked with false as the flag and LastBegun with true, which also lets a
        // wave count that is still running.
        int64_t Next, LastEnded, LastBegun;
    };
    // The borders belong to both sides. At 1:00 wave 1 is still the next one and has already
    // begun; at 4:00 wave 2 counts as ended, although a wave is also still valid at its very end.
    // At 7:00 nothing follows, and both kinds of last wave are the third.
    for (const auto& [now, next, lastEnded, lastBegun] :
        {Case{at(0), 1, 0, 0}, {at(1), 1, 0, 1}, {at(3, 30), 3, 1, 2}, {at(4), 3, 2, 2}, {at(7), 0, 3, 3}})
    {
        const auto context = player.Context(master, now);
        EXPECT_EQ(noOf(GetNextRecord(waves, 1, context)), next);
        EXPECT_EQ(noOf(GetLastRecord(waves, 1, false, context)), lastEnded);
        EXPECT_EQ(noOf(GetLastRecord(waves, 1, true, context)), lastBegun);
    }
}

TEST(WallDefence, ChainsBeyondTheTableAddDamage)
{
    MasterdataAccessor master;
    // The table covers counts below 5 with a rate of 0 and begins to add damage at 5.
    Put<MstWdChainDamageRecord>(master, {{.Id = 1}, {.Id = 2, .ChainCount = 5, .DamageRate = 100}});
    const auto table = master.Get<MstWdChainDamageRecord>();
    // Beyond the last row its rate is added again for every full ChainCount: 12 holds two times
    // five and gives 200, while 9 holds it once and stays at 100. Negative counts give 0 like the
    // lowest row.
    for (const auto& [count, rate] : {std::pair{-5, 0}, {0, 0}, {4, 0}, {5, 100}, {9, 100}, {12, 200}})
        EXPECT_EQ(GetDamageRate(table, count), rate) << count;
    // With a ChainCount of zero there is no step size to divide by, so the rate has to come out as
    // 0 although the row names 100.
    Put<MstWdChainDamageRecord>(master, {{.Id = 2, .DamageRate = 100}});
    EXPECT_EQ(GetDamageRate(master.Get<MstWdChainDamageRecord>(), 9), 0);
}

TEST(Contribution, OffersTheLowestRewardFirst)
{
    using enum MstContributionRankEnum;
    MasterdataAccessor master;
    const Time start = MakeTime(2026, 1, 1), now = MakeTime(2026, 1, 15), end = MakeTime(2026, 2, 1);
    Put<MstContributionEventRecord>(master, {{.Id = 1, .Start = start, .End = end, .ContributionRankSetting = 7}});
    // BRank has a border but no reward set, so it is a rank that can be reached and has nothing to
    // hand out.
    Put<MstContributionRankSettingRecord>(master,
        {{.Id = 7, .Rank = SRank, .NextPeriodBorder = 300, .RankRewardSetId = 1},
            {.Id = 7, .Rank = DRank, .NextPeriodBorder = 0, .RankRewardSetId = 1},
            {.Id = 7, .Rank = BRank, .NextPeriodBorder = 100},
            {.Id = 7, .Rank = ARank, .NextPeriodBorder = 200, .RankRewardSetId = 1}});
    const auto event = master.Get<MstContributionEventRecord>().Get(1);
    struct Case
    {
        int64_t Points;
        MstContributionRankEnum Received;
        // Empty when nothing can be received at the moment.
        std::optional<MstContributionRankEnum> Offered;
    };
    // Of the ranks above the received one whose border is reached, the lowest with a reward is
    // offered. With 250 points after DRank that is ARank, as BRank is skipped; with 150 nothing is
    // left. A border counts as reached at exactly its value, as 300 for SRank shows.
    for (const auto& [points, received, offered] : {Case{250, None, DRank}, {250, DRank, ARank},
             {250, ARank, std::nullopt}, {300, ARank, SRank}, {150, DRank, std::nullopt}})
    {
        FakePlayer player;
        player.Data.ContributionDatas =
            Records<ContributionData>({{.ContributionEventId = 1, .ReceivedRewardRank = received}});
        player.Data.ContributionPointDatas = Records<ContributionPointData>({{.ContributionEventId = 1,
            .PointType = ContributionPointData::ContributionPointTypeEnum::Mission,
            .Point = points}});
        EXPECT_EQ(CanReceiveRankReward(event, player.Context(master, now)), offered) << points;
    }
    // The next border is the lowest one above the points, whether or not its rank has a reward: 50
    // is past 0 and leads to 100.
    EXPECT_EQ(GetNextBorderRank(event, master, 50)->Rank, BRank);
    // 300 meets the highest border exactly, so no further one remains.
    EXPECT_FALSE(GetNextBorderRank(event, master, 300));
}

TEST(EventGacha, TheBoxChangesWithHowManyWereOpened)
{
    MasterdataAccessor master;
    // Count is the opening from which a box is used, up to the next Count: box 10 for 1 and 2, box
    // 20 for 3 to 9, box 30 from 10 on.
    Put<MstEventGachaBoxPatternRecord>(master,
        {{.Id = 1, .Count = 10, .BoxId = 30}, {.Id = 1, .Count = 1, .BoxId = 10}, {.Id = 1, .Count = 3, .BoxId = 20}});
    Put<MstEventGachaLotSetRecord>(master,
        {{.Id = 10, .SubId = 2, .RewardId = 1}, {.Id = 10, .SubId = 1, .RewardId = 2},
            {.Id = 10, .SubId = 3, .RewardId = 3, .PickupFlag = 1}, {.Id = 20, .SubId = 7}, {.Id = 30, .SubId = 8}});
    Put<MstRewardRecord>(master,
        {{.Id = 1, .ItemId = 5, .ItemType = MstItemTypeEnum::Weapon, .ItemCnt = 1},
            {.Id = 2, .ItemId = 6, .ItemType = MstItemTypeEnum::Weapon, .ItemCnt = 1},
            {.Id = 3, .ItemId = 5, .ItemType = MstItemTypeEnum::Weapon, .ItemCnt = 9}});
    const MstEventGachaRecord gacha{.Id = 1, .GachaPattern = 1};
    const auto linesOf = [&](int64_t boxCount)
    {
        List<int64_t> lines;
        for (const auto& prize : GetGachaLotSetRewards(&gacha, master, boxCount))
            lines.push_back(prize->SubId);
        return lines;
    };
    // Lines with a PickupFlag come first and the others follow by SubId, hence 3, 1, 2. Before the
    // first Count there is no box and so no line.
    for (const auto& [boxCount, lines] : {std::pair<int64_t, List<int64_t>>{0, {}}, {1, {3, 1, 2}}, {2, {3, 1, 2}},
             {3, {7}}, {9, {7}}, {10, {8}}, {99, {8}}})
        EXPECT_EQ(linesOf(boxCount), lines) << boxCount;

    const auto weapon = [](int64_t id, int64_t count)
    { return ItemModel{.ItemType = MstItemTypeEnum::Weapon, .ItemId = id, .ItemCount = count}; };
    const ItemModel five = weapon(5, 1), six = weapon(6, 1), unknown = weapon(7, 1);
    EXPECT_EQ(GetLotSetRecordByItemModel(&gacha, master, 1, &five)->SubId, 2);
    EXPECT_EQ(CompareReward(&gacha, master, 1, &five, &six), -1); // it is a special prize, too
    EXPECT_EQ(CompareReward(&gacha, master, 1, &six, &five), 1);
    // An item that the box doesn't hold can't be placed, so the comparison is a tie.
    EXPECT_EQ(CompareReward(&gacha, master, 1, &six, &unknown), 0);

    FakePlayer player;
    player.Data.EventGachaDatas = Records<EventGachaData>({{.EventGachaId = 1,
        .BoxCount = 1,
        .BoxStates = Records<BoxStates>(
            {{.BoxSubId = 1, .RemainLotCount = 4}, {.BoxSubId = 2}, {.BoxSubId = 9, .RemainLotCount = 1}})}});
    const auto remaining = GetRemainLotSetRewards(&gacha, player.Context(master));
    // Stops here when the list has another length, as front() on an empty one would be undefined.
    ASSERT_EQ(remaining.size(), 1u);
    EXPECT_EQ(remaining.front().first->SubId, 1);
    EXPECT_EQ(remaining.front().second, 4);
}

TEST(Exchange, CostsMoreWithEachStep)
{
    constexpr int64_t Huge = std::numeric_limits<int64_t>::max();
    MasterdataAccessor master;
    // A row sets the price of the exchanges from BeginCount to EndCount, both included and counted
    // from 1. Exchanges that no row covers cost 99.
    Put<MstShopExchangeRateRecord>(master,
        {{.Id = 1, .SubId = 1, .BeginCount = 1, .EndCount = 5, .NeedCount = 10},
            {.Id = 1, .SubId = 2, .BeginCount = 6, .EndCount = 10, .NeedCount = 20},
            {.Id = 2, .SubId = 1, .BeginCount = 1, .EndCount = 2, .NeedCount = 10},
            {.Id = 2, .SubId = 2, .BeginCount = 3, .EndCount = 0, .NeedCount = 30}, // covers nothing
            {.Id = 3, .SubId = 1, .BeginCount = 1, .EndCount = Huge - 1, .NeedCount = 0}, // free
            {.Id = 3, .SubId = 2, .BeginCount = Huge, .EndCount = Huge, .NeedCount = 5}});
    const auto rates = master.Get<MstShopExchangeRateRecord>();
    struct Case
    {
        int64_t RateId, Exchanged, NeedNum, Have, Exchangeable;
    };
    // After 4 exchanges, 35 pays for the fifth at 10 and the sixth at 20, and the 5 left over buys
    // nothing. From the start, both steps cost 5 times 10 and 5 times 20, so 150 and another 99
    // make 11. Rate 2 turns to 99 after two exchanges, and rate 9 has no rows and costs 99 from
    // the first. The Huge cases need whole steps to be counted at once, without adding past the
    // largest int64_t.
    for (const auto& [rateId, exchanged, needNum, have, exchangeable] :
        {Case{1, 4, 10, 35, 2}, {1, 4, 10, 9, 0}, {1, 10, 99, 198, 2}, {1, 0, 10, 150 + 99, 11}, {2, 0, 10, 80, 2},
            {2, 100, 99, 299, 3}, {3, 0, 0, 4, Huge - 1}, {3, 0, 0, 5, Huge}, {9, 0, 99, 100, 1}})
    {
        // The price asked for is that of the next exchange, so after 4 it is the price of the
        // fifth.
        EXPECT_EQ(GetNeedNum(rates, rateId, exchanged), needNum) << rateId << " after " << exchanged;
        EXPECT_EQ(GetExchangeableCount(rates, rateId, have, exchanged), exchangeable) << rateId << " with " << have;
    }
}
