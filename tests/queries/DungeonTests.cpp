/*
 * Checks queries that read master rows: the weapons a dungeon can give, whether it allows a camp,
 * the sign shown for a level difference, and the replacing of hash tags. A test fills a
 * MasterdataAccessor of its own through Put and then calls the query, so no rows carry over from
 * one test to the next. Where progress matters, a FakePlayer supplies it through Context.
 */
#include "data/queries/dungeon/DropSearch.hpp"
#include "data/queries/dungeon/MstDungeonDropRecordExtensions.hpp"
#include "data/queries/dungeon/MstDungeonParamRecordExtensions.hpp"
#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "data/queries/sns/MstSnsRecordExtensions.hpp"
#include "records/master/camp.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/item.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"
#include "records/master/web.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(Dungeon, NamesItsWeaponsTheRarestFirst)
{
    using enum MstItemTypeEnum;
    MasterdataAccessor master;
    // Categories 1 and 3 both lead to list 7 and category 2 to none, which makes 2 times 4 rows,
    // the 8 counted below.
    Put<MstDungeonDropItemLotterySetRecord>(master,
        {{.Id = 1, .CategoryId = 1, .LotItemId = 7}, {.Id = 1, .CategoryId = 2},
            {.Id = 1, .CategoryId = 3, .LotItemId = 7}});
    // The second row names no reward and 99 has no reward row, so neither may show up among the
    // weapons.
    Put<MstDungeonDropLotteryItemRecord>(
        master, {{.Id = 7, .RewardId = 30}, {.Id = 7}, {.Id = 7, .RewardId = 50}, {.Id = 7, .RewardId = 99}});
    Put<MstDungeonTreasureLotterySetRecord>(master, {{.Id = 2, .LotItemId = 8}});
    Put<MstDungeonTreasureLotteryItemRecord>(
        master, {{.Id = 8, .RewardId = 51}, {.Id = 8, .RewardId = 30}, {.Id = 8, .RewardId = 60}});
    Put<MstRewardRecord>(master,
        {{.Id = 30, .ItemId = 3, .ItemType = Weapon}, {.Id = 50, .ItemId = 5, .ItemType = Weapon},
            {.Id = 51, .ItemId = 5, .ItemType = Weapon}, {.Id = 60, .ItemId = 3, .ItemType = Spirit}});
    Put<MstWeaponRecord>(master, {{.Id = 3, .RarityId = 3}, {.Id = 5, .RarityId = 5}});
    const MstDungeonRecord dungeon{.DropItemLotSetId = 1, .TreasureLotSetId = 2};
    EXPECT_EQ(GetDropLotItemRecords(master, 1).size(), 8u); // a list that two categories share counts twice
    // Rewards 50 and 51 give the same weapon 5 and both stay, while 30, found among drops and
    // treasures alike, is listed once: repeats are told by reward, not by weapon. Reward 60 is
    // left out because it is a Spirit.
    EXPECT_EQ(Ids(GetDungeonWeaponReward(&dungeon, master)), (List<int64_t>{50, 51, 30}));
    EXPECT_EQ(DropSearch::RewardResult{GetDungeonWeaponReward(&dungeon, master)}.GetHighestWeaponRarityId(master), 5);
    EXPECT_EQ(DropSearch::RewardResult().GetHighestWeaponRarityId(master), 0);
}

TEST(Dungeon, HasNoCampBeforeItsQuestWasCleared)
{
    using enum MstCampControlTypeEnum;
    MasterdataAccessor master;
    // The quest element links dungeon 1 to quest 9, under which the player's clear count is kept.
    Put<MstQuestElementRecord>(master, {{.Id = 9, .DungeonId = 1}});
    Put<MstQuestRecord>(master, {{.Id = 9}});
    struct Case
    {
        MstCampControlTypeEnum Control;
        int32_t ClearCnt;
        bool IsRestricted;
    };
    // Invalid forbids the camp even after a clear, and Approval and NotRest allow it without one.
    // TemporaryBan alone is tried with both counts: 0 restricts, 1 lifts the ban.
    for (const auto& [control, clearCnt, isRestricted] : {Case{Invalid, 1, true}, {Approval, 0, false},
             {NotRest, 0, false}, {TemporaryBan, 0, true}, {TemporaryBan, 1, false}})
    {
        FakePlayer player;
        player.Data.Quests = Records<QuestData>({{.QuestId = 9, .ClearCnt = clearCnt}});
        const MstDungeonRecord dungeon{.Id = 1, .CampControlType = control};
        EXPECT_EQ(IsRestrictCamp(&dungeon, player.Context(master)), isRestricted) << NameOf(control);
    }
}

TEST(Dungeon, ShowsHowLevelsCompare)
{
    using Condition = MstDungeonCharaStatusConditionTypeEnum;
    constexpr auto DiffLv = MstDungeonCharaStatusTypeEnum::DiffLv;
    MasterdataAccessor master;
    const auto sign = [&](int32_t priority, Condition condition, int32_t value)
    {
        return MstDungeonCharaStatusTypeParamRecord{.StatusType = DiffLv,
            .ConditionType = condition,
            .Expression = MstCompareExpressionEnum::Over,
            .ConditionValue = value,
            .Priority = priority};
    };
    Put<MstDungeonCharaStatusTypeParamRecord>(
        master, {sign(3, Condition::None, 0), sign(2, Condition::DiffLv, 5), sign(1, Condition::DiffLv, 10)});
    // The lowest Priority whose condition holds wins, though it was put in last. Over is strict:
    // 11 passes the border of 10, but 10 itself falls to the sign for more than 5, and 5 to the
    // one without a condition.
    for (const auto& [difference, priority] : {std::pair{11, 1}, {10, 2}, {7, 2}, {5, 3}, {3, 3}})
        EXPECT_EQ(GetBuffLvRecord(master.Get<MstDungeonCharaStatusTypeParamRecord>(), difference)->Priority, priority);
}

TEST(HashTags, AreReplacedOneAfterTheOther)
{
    MasterdataAccessor master;
    // Priority decides the order of the replacements, not the order of these rows. The row with Id
    // 0 has to stay without effect, or "aab" would change at its first letter.
    Put<MstSnsHashTagReplaceRecord>(master,
        {{.Id = 0, .Name = {"a"}, .Replace = {"never"}}, {.Id = 2, .Name = {"bb"}, .Replace = {"c"}, .Priority = 2},
            {.Id = 4, .Name = {"x"}, .Priority = 3}, {.Id = 1, .Name = {"ab"}, .Replace = {"b"}, .Priority = 1},
            {.Id = 3, .Name = {""}, .Replace = {"!"}, .Priority = 1}});
    // In "abb" the first rule makes "bb", which a later one turns into "c". A rule doesn't go over
    // its own result, so "aab" stops at "ab"; nor does it run again when "axxb" loses its x's and
    // becomes "ab".
    for (const auto& [text, expected] : {std::pair{"aab", "ab"}, {"abb", "c"}, {"axxb", "ab"}, {"", ""}})
        EXPECT_EQ(Replace(master, {text}), expected);
    EXPECT_TRUE(Replace(master, {}).IsAbsent());
}
