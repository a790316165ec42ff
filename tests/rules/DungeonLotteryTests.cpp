/*
 * Checks the lottery that decides a dungeon's chests, enemies, drops and story before a run. The
 * fixture holds one small dungeon with its design rows, and Draw passes them to CalcDungeonLottery
 * together with a ScriptedRand that hands out prepared values and notes the range of each request.
 * Tests compare both that list of ranges and a text made by Describe, so a change in the order or
 * number of draws shows up even when the loot stays the same. The last test calls the grade
 * lottery on its own, with a fresh dungeon for each case.
 */
#include "data/rules/common/RuleError.hpp"
#include "data/rules/dungeon/CalcDungeonLottery.hpp"
#include "data/rules/dungeon/CalcDungeonWeapon.hpp"
#include "records/master/battle.hpp"
#include "records/master/camp.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/enemy.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/rules/ScriptedRand.hpp"

#include <sstream>

using namespace Shared;

namespace
{

// "Weapon 3000, grade 2, owed to 7"
std::string Describe(const Ref<ItemModel>& item)
{
    // An enemy that drops nothing has a null item, which becomes a dash in the expected texts.
    if (!item)
        return "-";
    std::ostringstream text;
    text << NameOf(item->ItemType) << " " << item->ItemId;
    for (const auto& [key, value] : item->SubParamDic)
        text << " " << NameOf(key) << "=" << value;
    if (item->EventId)
        text << " of event " << item->EventId;
    return text.str();
}

// The lists are written in the order they are returned, so the expected text also pins the sorting
// of chests and enemies.
std::string Describe(const DungeonLotteryData& data)
{
    std::ostringstream text;
    for (const auto& chest : data.TreasureDataList)
        text << "chest " << chest->SymbolNo << ": " << Describe(chest->TreasureItemModel) << ", append "
             << chest->AppendId << "\n";
    for (const auto& enemy : data.EnemyDataList)
    {
        text << "symbol " << enemy->SymbolNo << " battle " << enemy->EventBattleId << " set " << enemy->EnemySetId
             << ":";
        for (const auto& one : enemy->BattleEnemyDataList)
            text << " " << one->EnemyId << " drops " << Describe(one->DropItemModel) << ", gives "
                 << one->GainItemModelList.size() << ";";
        for (const auto& reward : enemy->BattleRewardList)
            text << " reward " << Describe(reward);
        text << "\n";
    }
    text << "story " << data.RandomDramaId;
    return text.str();
}

// The test framework builds a new fixture for each test, so a test may change _dungeon or replace
// a table without affecting the others.
class DungeonLotteryTest : public testing::Test
{
protected:
    DungeonLotteryTest()
    {
        using enum MstItemTypeEnum;
        // Reward 0 stands for nothing: a lottery may land on it, and then no item is made.
        Put<MstRewardRecord>(_master,
            {{.Id = 0}, {.Id = 1, .ItemId = 3000, .ItemType = Weapon, .ItemCnt = 1},
                {.Id = 2, .ItemId = 9, .ItemType = Food, .ItemCnt = 2},
                {.Id = 3, .ItemId = 1, .ItemType = Exp, .ItemCnt = 50},
                {.Id = 4, .ItemId = 5, .ItemType = EventItem, .ItemCnt = 1}});
        Put<MstWeaponRecord>(_master, {{.Id = 3000, .RarityId = 1, .DefaultGradeId = 4}});
        Put<MstWeaponRarityRecord>(_master, {{.Id = 1, .TreasureModelId = 2}});
        Put<MstTreasureModelRecord>(_master,
            {{.Id = 2}, {.Id = 10, .ModelType = MstTreasureModelTypeEnum::Fix01},
                {.Id = 100, .ModelType = MstTreasureModelTypeEnum::Cursed01}});

        const auto fix = MstTreasureLotteryTypeEnum::Fix, random = MstTreasureLotteryTypeEnum::Random;
        Put<MstDungeonTreasureRecord>(_master,
            {{.Id = 1, .SymbolNo = 1, .TreasureId = 30}, {.Id = 1, .SymbolNo = 2, .TreasureId = 20},
                {.Id = 1, .SymbolNo = 3, .TreasureId = 10}, {.Id = 1, .SymbolNo = 4, .TreasureId = 40}});
        // Treasure 20 is fixed and costs no draw. The random ones lead through RandomId to a
        // category, which selects a row of the dungeon's lottery set 7.
        Put<MstTreasureRecord>(_master,
            {{.Id = 10, .LotType = random, .RandomId = 1, .RelocationFlag = 1, .CursedFlag = 1},
                {.Id = 20, .LotType = fix, .FixId = 1}, {.Id = 30, .LotType = random, .RandomId = 1},
                {.Id = 40, .LotType = random, .RandomId = 2, .RelocationFlag = 1}});
        Put<MstTreasureFixRecord>(_master, {{.Id = 1, .RewardId = 1}});
        Put<MstTreasureRandomRecord>(_master, {{.Id = 1, .CategoryId = 1}, {.Id = 2, .CategoryId = 2}});
        // Category 2 has no LotAppendId, so its chest makes a single draw, while a chest of
        // category 1 draws a content and then an effect.
        Put<MstDungeonTreasureLotterySetRecord>(_master,
            {{.Id = 7, .CategoryId = 1, .LotItemId = 1, .LotAppendId = 1}, {.Id = 7, .CategoryId = 2, .LotItemId = 2}});
        Put<MstDungeonTreasureLotteryItemRecord>(_master,
            {{.Id = 1, .RewardId = 2, .Weight = 70}, {.Id = 1, .RewardId = 1, .Weight = 30},
                {.Id = 2, .RewardId = 4, .Weight = 5}});
        Put<MstDungeonTreasureLotteryAppendRecord>(
            _master, {{.Id = 1, .AppendId = 0, .Weight = 1}, {.Id = 1, .AppendId = 77, .Weight = 1}});

        // A spawn draw must be below SpawnRate: 9999 is under 10'000 and the enemy appears,
        // whereas 0 is not under 0. The draw is spent in both cases.
        Put<MstDungeonEnemyRecord>(_master,
            {{.Id = 1, .SymbolNo = 1, .SpawnRate = 10'000, .EnemyLotteryId = 1, .BattleRewardId = 1},
                {.Id = 1, .SymbolNo = 2, .SpawnRate = 0, .EnemyLotteryId = 1}});
        Put<MstDungeonEnemyLotteryRecord>(
            _master, {{.Id = 1, .EnemySetId = 51, .Weight = 2}, {.Id = 1, .EnemySetId = 52, .Weight = 3}});
        Put<MstEnemySetRecord>(_master,
            {{.Id = 51, .SubId = 1, .EnemyId = 501}, {.Id = 52, .SubId = 1, .EnemyId = 501},
                {.Id = 52, .SubId = 2, .EnemyId = 502}, {.Id = 53, .SubId = 1, .EnemyId = 502}});
        Put<MstEnemyRecord>(_master, {{.Id = 501, .DropItemCategoryId = 1}, {.Id = 502, .DropItemCategoryId = 1}});
        Put<MstDungeonDropItemLotterySetRecord>(_master, {{.Id = 8, .CategoryId = 1, .LotItemId = 1}});
        // The weights add up to 410. Values 0 to 99 give the weapon, 100 to 399 nothing, and 400
        // to 409 the event item.
        Put<MstDungeonDropLotteryItemRecord>(_master,
            {{.Id = 1, .RewardId = 1, .Weight = 100}, {.Id = 1, .RewardId = 0, .Weight = 300},
                {.Id = 1, .RewardId = 4, .Weight = 10}});
        Put<MstDungeonDropExpRecord>(_master, {{.Id = 0, .RewardId = 3}});
        Put<MstDungeonDropGoldRecord>(_master, {{.Id = 0, .RewardId = 0}});
        Put<MstBattleRewardRecord>(_master, {{.Id = 1, .RewardId = 4}, {.Id = 1, .RewardId = 0}});
        constexpr auto Fought = MstDungeonEventBattleTypeEnum::Normal; // the last one never is
        // Just battle 61 is used for dungeon 12: 60 belongs to another dungeon and 62 has no
        // Normal type.
        Put<MstDungeonEventBattleRecord>(_master,
            {{.Id = 60, .DungeonId = 99, .BattleType = Fought},
                {.Id = 61, .DungeonId = 12, .BattleType = Fought, .EnemySetId = 53},
                {.Id = 62, .DungeonId = 12, .EnemySetId = 53}});
        Put<MstDungeonRandomDramaLotteryRecord>(
            _master, {{.Id = 1, .DramaSceneId = 801, .Weight = 1}, {.Id = 1, .DramaSceneId = 802, .Weight = 1}});
        Put<MstDungeonDropCampaignRecord>(_master, {{.Id = 1, .WeightCoeff = 5000}, {.Id = 2, .WeightCoeff = 1}});
    }

    // The 201 is the event id that ends up on event items, and campaign 0 means that no campaign
    // applies.
    DungeonLotteryData Draw(ScriptedRand& rand, int64_t campaignId = 0)
    {
        return CalcDungeonLottery::GetDungeonLotteryData(_master, _dungeon, rand, _bonuses, 201, campaignId);
    }

    MasterdataAccessor _master;
    MstDungeonRecord _dungeon{.Id = 12,
        .EnemyId = 1,
        .DropItemLotSetId = 8,
        .TreasureLotSetId = 7,
        .TreasureId = 1,
        .MaxTreasure = 3,
        .CampControlType = MstCampControlTypeEnum::Approval,
        .RandomDramaLotteryId = 1,
        .DropWeaponGradeMin = 1,
        .DropWeaponGradeMax = 3,
        .DropWeaponGradeMaxRate = 1000};
    List<Ref<KeyCharaBonusData>> _bonuses;
};

} // namespace

// A draw that is missing, added or out of order lets client and server drift apart.
TEST_F(DungeonLotteryTest, DrawsEverythingInOrder)
{
    _bonuses = Records<KeyCharaBonusData>({{.charaId = 7, .rate = 2000}, {.charaId = 8, .rate = 3000}});
    // Values are consumed from left to right. For chest 1, 70 is the first value past the food's
    // weight of 70 and gives the weapon. The bonuses raise the top grade's 1000 by 200 for
    // character 7 and 300 for character 8, so the fourth range is 1500 and the value 200 is the
    // first that belongs to 8.
    ScriptedRand rand({
        70, 1, 9999, 200, // chest 1: a weapon and an effect, of the highest grade, owed to 8
        0, 0, // chest 3: food; chest 2 is fixed
        0, // chest 4: its only content
        9999, 2, 99, 0, 0, 400, // symbol 1: spawns, the second set, a weapon of grade 1, and an event item
        0, // symbol 2 never spawns
        100, // the story's battle: no drop
        1, // story
    });
    const auto data = Draw(rand);
    // The weapon dropped by symbol 1 is of grade 1, so its second grade range is the plain 1000
    // without bonuses. It is still drawn, which keeps the number of draws independent of the
    // grade.
    EXPECT_EQ(rand.Asked, "100 2 10000 1500 100 2 5 10000 5 410 10000 1000 410 10000 410 2");
    // Chest 4 was drawn but is missing, as MaxTreasure is 3. The fixed weapon keeps its
    // DefaultGradeId 4 and has no LotteryFlag. The cursed chest uses the Cursed01 model, the other
    // two use Fix01, and a dropped weapon takes the model of its rarity. Each enemy gives one item
    // because the gold row points to reward 0.
    EXPECT_EQ(Describe(data),
        "chest 2: Weapon 3000 TreasureModelId=10 WeaponGrade=4, append 0\n"
        "chest 1: Weapon 3000 TreasureModelId=10 WeaponGrade=3 LotteryFlag=True KeyCharaBonusCharaId=8, append 77\n"
        "chest 3: Food 9 TreasureModelId=100, append 0\n"
        "symbol 1 battle 0 set 52: 501 drops Weapon 3000 TreasureModelId=2 WeaponGrade=1 LotteryFlag=True "
        "KeyCharaBonusCharaId=0, gives 1;"
        " 502 drops EventItem 5 TreasureModelId=1 of event 201, gives 1; reward EventItem 5 of event 201\n"
        "symbol 0 battle 61 set 53: 502 drops -, gives 1;\n"
        "story 802");
}

TEST_F(DungeonLotteryTest, DrawsNothingWhereNothingIsDrawn)
{
    // Dungeon 13 has no chests, enemies or event battle. It does name an existing drama lottery,
    // yet no story may be drawn for it.
    _dungeon = {.Id = 13, .RandomDramaLotteryId = 1};
    ScriptedRand rand;
    EXPECT_EQ(Describe(Draw(rand)), "story 0");
    EXPECT_EQ(rand.Asked, "");
}

TEST_F(DungeonLotteryTest, CampaignsMakeDropsMoreLikely)
{
    // With these ids cleared, the drop of event battle 61 is the only draw left, so Asked shows a
    // single total.
    _dungeon.TreasureId = _dungeon.EnemyId = _dungeon.RandomDramaLotteryId = 0;
    // A campaign scales just the weight of the empty reward, by WeightCoeff in ten-thousandths. At
    // 5000 the 300 becomes 150 and the total 260; at 1 it would be cut to zero but is kept at 1,
    // which gives 111. The value 100 lands on the empty reward each time, so no grade draws
    // follow.
    for (const auto& [campaignId, asked] : {std::pair(0, "410"), {1, "260"}, {2, "111"}})
    {
        ScriptedRand rand({100});
        Draw(rand, campaignId);
        EXPECT_EQ(rand.Asked, asked) << campaignId;
    }
    ScriptedRand rand;
    EXPECT_THROW(Draw(rand, 404), RuleError);
}

TEST_F(DungeonLotteryTest, SaysWhatTheDesignDataLack)
{
    // Returns the ranges asked before the failure and then the message, which shows how far the
    // lottery got.
    const auto error = [&]() -> std::string
    {
        ScriptedRand rand;
        try
        {
            Draw(rand);
        }
        catch (const RuleError& raised)
        {
            return rand.Asked + "|" + raised.what();
        }
        return "none";
    };
    // The replaced table has no row for category 0. The error comes after the first enemy's drop
    // and grade have been drawn, so experience is looked up behind them.
    Put<MstDungeonDropExpRecord>(_master, {{.Id = 0, .CategoryId = 1}});
    EXPECT_EQ(error(), "100 2 100 2 5 10000 5 410 10000 1000|MstDungeonDropExp record not found. id:0, category:0");
    // Nothing stands before the bar, so an unknown treasure is reported before the first draw.
    Put<MstDungeonTreasureRecord>(_master, {{.Id = 1, .SymbolNo = 5, .TreasureId = 404}});
    EXPECT_EQ(error(), "|No treasure data ");
    // Both treasures exist, which leaves the repeated SymbolNo as the reason for the error.
    Put<MstDungeonTreasureRecord>(
        _master, {{.Id = 1, .SymbolNo = 5, .TreasureId = 20}, {.Id = 1, .SymbolNo = 5, .TreasureId = 30}});
    EXPECT_EQ(error(), "|duplicate symbolNo . symbolNo :5");
}

TEST(CalcDungeonWeapon, DrawsGradesByTheirChance)
{
    struct Case
    {
        int64_t Min, Max;
        int32_t MaxRate;
        std::vector<KeyCharaBonusData> Bonuses;
        std::vector<double> Draws;
        const char* Asked;
        std::pair<int64_t, int64_t> Result;
    };
    // Rates are ten-thousandths of MaxRate, cut to whole numbers. For 1500, a rate of 2 adds
    // nothing and 1298 adds 194, for a total of 1694. A rate of 2900 would be 435 on paper, but
    // the expected total of 1934 contains 434, so the cut follows a floating-point product that
    // falls just short.
    const std::vector<KeyCharaBonusData> two = {{7, 2000}, {8, 3000}}, small = {{7, 2}, {8, 1298}}, far = {{9, 2900}};
    // The top grade takes the end of the range and lower grades share the rest equally: with 1000,
    // grades 1 and 2 get 4500 each and 3 starts at 9000. Eight grades sharing 5 points get 0 each,
    // hence the range of 9995. A certain top grade, or a rate of zero, still asks for a draw out
    // of 1. If Min is not below Max, the grade is Max and nothing is drawn.
    for (const auto& [min, max, maxRate, bonuses, draws, asked, result] : {Case{2, 2, 1000, two, {}, "", {2, 0}},
             {3, 2, 1000, two, {}, "", {2, 0}}, {1, 3, 1000, {}, {4499, 0}, "10000 1000", {1, 0}},
             {1, 3, 1000, {}, {9000, 999}, "10000 1000", {3, 0}}, {1, 3, 1000, two, {8499, 0}, "10000 1000", {2, 0}},
             {1, 3, 1000, two, {8500, 499}, "10000 1500", {3, 8}}, {1, 2, 1500, small, {8305, 0}, "10000 1500", {1, 0}},
             {1, 2, 1500, small, {8306, 194}, "10000 1694", {2, 0}},
             {1, 2, 1500, far, {9999, 433}, "10000 1934", {2, 9}},
             {1, 2, 9000, {{7, 2000}}, {0, 1799}, "1 10800", {2, 7}}, {1, 2, 10000, {}, {0, 0}, "1 10000", {2, 0}},
             {1, 9, 9995, {}, {0, 0}, "9995 9995", {9, 0}}, {1, 3, 0, two, {0, 0}, "10000 1", {1, 0}}})
    {
        MasterdataAccessor master;
        const MstDungeonRecord dungeon{
            .DropWeaponGradeMin = min, .DropWeaponGradeMax = max, .DropWeaponGradeMaxRate = maxRate};
        const auto records = Records(bonuses);
        ScriptedRand rand(draws);
        EXPECT_EQ(CalcDungeonWeapon::LotGrade({master, dungeon, rand, records}), result) << maxRate;
        EXPECT_EQ(rand.Asked, asked) << maxRate;
    }
}
