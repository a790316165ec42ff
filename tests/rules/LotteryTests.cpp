#include "data/rules/common/LotteryUtil.hpp"
#include "tests/Main.hpp"
#include "tests/rules/ScriptedRand.hpp"

using namespace Shared;

namespace
{

// The winner's place from 0 on, or the error.
std::string Rate(std::vector<double> rates, double draw)
{
    std::vector<CommonRateLottery> items;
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
    for (const auto& [weights, draw, winner] :
        {Case{{1, 3, 6}, 0, "0"}, {{1, 3, 6}, 1, "1"}, {{1, 3, 6}, 3, "1"}, {{1, 3, 6}, 4, "2"}, {{1, 3, 6}, 9, "2"},
            {{1, 3, 6}, 10, "10なんかおかしい"}, {{1, 0}, 0, "不正なWeight指定"}, {{}, 0, "抽選対象が無いです。"},
            {{INT32_MAX, 1}, 0, "the weights add up to more than 32 bits hold"}})
        EXPECT_EQ(Weight(weights, draw), winner) << draw;
}
