/*
 * Checks two rules of quests without any scene: which part may follow which in a run, and which
 * enemies the quest's details list. Both tests call static or free functions with small tables of
 * their own, so an expected result can be worked out from the rows in the test.
 */
#include "quest/detail/QuestDetailMainStory.hpp"
#include "quest/detail/QuestEnemyList.hpp"
#include "quest/QuestSequence.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/enemy.hpp"
#include "records/master/quest.hpp"
#include "tests/rules/Rows.hpp"

#include <gtest/gtest.h>

using namespace App;

TEST(QuestRun, OnlyKnownOrdersOfPartsGoOn)
{
    using enum MstQuestElementTypeEnum;
    // Pairs a played part with the parts that may come next. The loops below try all six types
    // after each of the five, so whatever a list leaves out must be refused; Invalid stands in no
    // list, and nothing follows Treasure or Ending.
    const std::tuple<MstQuestElementTypeEnum, std::vector<MstQuestElementTypeEnum>> cases[] = {
        {MstQuestElementTypeEnum::Drama, {MstQuestElementTypeEnum::Drama, Dungeon, Battle, Treasure}},
        {Dungeon, {MstQuestElementTypeEnum::Drama, Treasure, Ending}},
        {Battle, {MstQuestElementTypeEnum::Drama, Treasure}}, {Treasure, {}}, {Ending, {}}};
    for (const auto& [played, next] : cases)
        for (const auto type : {Invalid, MstQuestElementTypeEnum::Drama, Dungeon, Battle, Treasure, Ending})
            EXPECT_EQ(QuestSequence::CanFollow(played, type), std::ranges::count(next, type) > 0)
                << int(played) << " " << int(type);
}

TEST(QuestEnemies, BossesComeFirstThenWhoeverIsTooStrongAndNobodyTwice)
{
    using Foe = MstDungeonEnemyRecord;
    MasterdataAccessor master;
    Put<MstEnemyRecord>(master, {{.Id = 1}, {.Id = 2}, {.Id = 3}, {.Id = 4}});
    // Enemy 2 is a boss in set 10 but a common enemy in set 30, and is expected once, in front and
    // without a mark.
    Put<MstEnemySetRecord>(master,
        {{.Id = 10, .SubId = 1, .EnemyId = 1},
            {.Id = 10, .SubId = 2, .EnemyId = 2, .EnemyType = MstEnemyTypeEnum::Boss},
            {.Id = 20, .SubId = 1, .EnemyId = 3}, {.Id = 20, .SubId = 2, .EnemyId = 1},
            {.Id = 30, .SubId = 1, .EnemyId = 2}, {.Id = 30, .SubId = 2, .EnemyId = 4}});
    // Set 20 comes with a Destiny battle of level 6, above the 5 asked for below, so enemy 3 is
    // both secret and a caution. Enemy 1 is met at level 3 through set 10 and at 6 and 9 through
    // set 20, and isn't listed at all.
    Put<MstDungeonEventBattleRecord>(master,
        {{.Id = 1, .DungeonId = 7, .BattleType = MstDungeonEventBattleTypeEnum::Normal, .Lv = 3, .EnemySetId = 10},
            {.Id = 2, .DungeonId = 7, .BattleType = MstDungeonEventBattleTypeEnum::Destiny, .Lv = 6, .EnemySetId = 20},
            {.Id = 3, .DungeonId = 7, .BattleType = MstDungeonEventBattleTypeEnum::Normal, .Lv = 9, .EnemySetId = 20}});
    Put<Foe>(master,
        {{.Id = 7, .SymbolNo = 1, .Lv = 5, .EnemyLotteryId = 1},
            {.Id = 7, .SymbolNo = 2, .Lv = 6, .EnemyLotteryId = 2}});
    // Symbol 2 has level 6 and leads through lottery 2 to set 30, which gives the caution for
    // enemy 4.
    Put<MstDungeonEnemyLotteryRecord>(master, {{.Id = 1, .EnemySetId = 10}, {.Id = 2, .EnemySetId = 30}});

    const MstDungeonRecord dungeon{.Id = 7, .EnemyId = 7};
    std::string found;
    for (const auto& enemy : GetEnemyInfoData(&dungeon, 5, 0, master))
        found +=
            std::to_string(enemy.EnemyRecord->Id) + (enemy.IsSecret ? "?" : "") + (enemy.IsCaution ? "!" : "") + " ";
    EXPECT_EQ(found, "2 3?! 4! ");
    EXPECT_TRUE(GetEnemyInfoData(nullptr, 5, 0, master).empty());
}
