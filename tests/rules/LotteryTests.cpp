/*
 * Checks the two weighted draws and the weapon draws. Rate and Weight run one draw with a scripted
 * random number and turn the outcome, winner or error, into a string, so both fit the same table.
 * An error text is preceded by what the random source had been asked for until then, which shows
 * whether a check comes before or after the draw. The last test scripts a whole chain of draws for
 * a new weapon, where the order of the numbers matters.
 */
#include "data/rules/common/LotteryUtil.hpp"
#include "data/rules/weapon/WeaponDraws.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/rules/ScriptedRand.hpp"

using namespace Shared;

namespace
{

// The winner's place from 0 on, or the error.
std::string Rate(std::vector<double> rates, double draw)
{
    std::vector<CommonRateLottery> items;
    // The size is read before the item is added, so each Id equals the item's place.
    for (const double rate : rates)
        items.push_back({{rate}, int64_t(items.size())});
    ScriptedRand rand({draw});
    try
    {
        const auto winner = LotteryUtil::RateLottery(items, rand);
        return std::to_string(winner.Id);
    }
    catch (const RuleError& error)
    {
        return rand.Asked + error.what();
    }
}

std::string Weight(std::vector<int32_t> weights, double draw)
{
    std::vector<CommonWeightLottery> items;
    for (const int32_t weight : weights)
        items.push_back({{weight}, int64_t(items.size())});
    ScriptedRand rand({draw});
    try
    {
        const auto winner = LotteryUtil::WeightLottery(items, rand);
        return std::to_string(winner.Id);
    }
    catch (const RuleError& error)
    {
        return rand.Asked + error.what();
    }
}

} // namespace

TEST(LotteryUtil, DrawsByRate)
{
    struct Case
    {
        std::vector<double> Rates;
        double Draw;
        const char* Winner;
    };
    const std::vector<double> tenths(10, 0.1);
    // An item wins if the draw is at most the running sum, but a rate of 0 doesn't win on a draw
    // of 0. A draw beyond the sum goes to the last item, even one with rate 0. The sum may exceed
    // 1 by a rounding error such as 1e-12, but not by 1e-7. Both errors come after the draw, hence
    // the f.
    for (const auto& [rates, draw, winner] :
        {Case{{0.2, 0.3}, 0.2, "0"}, {{0.2, 0.3}, 0.2000001, "1"}, {{0.2, 0.3}, 0.7, "1"}, {{0.5, 0, 0.4}, 0.95, "2"},
            {{0.5, 0.4, 0}, 0.95, "2"}, {{0, 1}, 0, "1"}, {{0.7, 0.2, 0.1 + 1e-12}, 0.5, "0"}, {tenths, 0.95, "9"},
            {{0.5, 0.5000001}, 0, "f抽選レートの合計が1を超えてます。"}, {{}, 0, "f抽選対象が無いです。"}})
        EXPECT_EQ(Rate(rates, draw), winner) << draw;
}

TEST(LotteryUtil, DrawsByWeight)
{
    struct Case
    {
        std::vector<int32_t> Weights;
        double Draw;
        const char* Winner;
    };
    // Here the draw must be below the running sum: with 1, 3 and 6, the draw 0 picks the first, 1
    // to 3 the second and 4 to 9 the third. The 10 before the error text is the total asked for. A
    // weight of 0, an empty list and an overflowing total are refused before anything is drawn.
    for (const auto& [weights, draw, winner] :
        {Case{{1, 3, 6}, 0, "0"}, {{1, 3, 6}, 1, "1"}, {{1, 3, 6}, 3, "1"}, {{1, 3, 6}, 4, "2"}, {{1, 3, 6}, 9, "2"},
            {{1, 3, 6}, 10, "10なんかおかしい"}, {{1, 0}, 0, "不正なWeight指定"}, {{}, 0, "抽選対象が無いです。"},
            {{INT32_MAX, 1}, 0, "the weights add up to more than 32 bits hold"}})
        EXPECT_EQ(Weight(weights, draw), winner) << draw;
}

TEST(WeaponDraws, GiveNewSalvageSomeAbilitiesAndSometimesACrown)
{
    MasterdataAccessor master;
    Put<MstWeaponRecord>(master, {{.Id = 1, .AbilityBoxId = 1, .RarityId = 1}, {.Id = 2, .RarityId = 2}});
    Put<MstWeaponRarityRecord>(master, {{.Id = 1, .MinAbilityNum = 1, .AbilityNum = 2}, {.Id = 2}});
    Put<MstWeaponAbilityBoxRecord>(master,
        {{.Id = 1, .SlotId = 1, .LotteryAbilityElementSetId = 1},
            {.Id = 1, .SlotId = 2, .LotteryAbilityElementSetId = 2}});
    Put<MstWeaponLotteryAbilityElementSetRecord>(master,
        {{.Id = 1, .SubId = 1, .LotteryAbilityElementId = 1, .Weight = 1},
            {.Id = 1, .SubId = 2, .LotteryAbilityElementId = 2, .Weight = 1},
            {.Id = 2, .SubId = 1, .LotteryAbilityElementId = 2, .Weight = 1}});
    Put<MstWeaponLotteryAbilityElementRecord>(master,
        {{.Id = 1, .SubId = 1, .AbilityElementId = 11, .Weight = 1},
            {.Id = 2, .SubId = 1, .AbilityElementId = 21, .Weight = 1},
            {.Id = 2, .SubId = 2, .AbilityElementId = 22, .Weight = 1}});
    Put<MstWeaponLotteryCrownRecord>(master, {{.Id = 1, .Weight = 1}, {.Id = 1, .CrownId = 7, .Weight = 1}});

    const auto draw = [&master](int64_t weaponId, std::vector<double> draws)
    {
        WeaponData weapon{.WeaponId = weaponId, .ElementIds = List<int64_t>::Empty()};
        ScriptedRand rand(std::move(draws));
        DrawAbilitiesAndCrown(weapon, master, rand);
        std::string found;
        for (const int64_t ability : weapon.ElementIds)
            found += std::to_string(ability) + " ";
        return found + std::to_string(weapon.CrownId);
    };
    EXPECT_EQ(draw(1, {0, 0, 0, 0}), "11 0");
    // The first number sets how many abilities there are, between MinAbilityNum and AbilityNum.
    // Each slot then uses two, one for the element group and one for the ability in it, and the
    // last decides the crown. Two slots thus take six numbers, and both may give the same ability.
    EXPECT_EQ(draw(1, {1, 1, 1, 0, 1, 1}), "22 22 7");
    EXPECT_EQ(draw(2, {0}), "0");
}
