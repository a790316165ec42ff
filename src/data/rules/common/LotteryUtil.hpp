// The two lotteries that every random decision goes through.
#pragma once
#include "data/rules/common/IRand.hpp"
#include "data/rules/common/RuleError.hpp"

#include <algorithm>
#include <cstdint>

namespace Shared
{

struct RateLotteryItemBase
{
    double Rate = 0; // 0.25 is 25 %
};

struct CommonRateLottery : RateLotteryItemBase
{
    int64_t Id = 0;
};

struct CommonRateLotteryWithSubId : CommonRateLottery
{
    int64_t SubId = 0;
};

struct WeightLotteryItemBase
{
    int32_t Weight = 0; // at least 1
};

struct CommonWeightLottery : WeightLotteryItemBase
{
    int64_t Id = 0;
};

struct CommonWeightLotteryWithSubId : CommonWeightLottery
{
    int64_t SubId = 0;
};

struct CommonWeightLotteryWithOption : CommonWeightLotteryWithSubId
{
    int64_t OptionNumber = 0;
};

namespace LotteryUtil
{

// Rates may add up to less than 1: the last item takes the rest, whatever its own rate.
template <class Items>
auto RateLottery(const Items& items, IRand& rand)
{
    constexpr double RoundingSlack = 1e-9; // ten rates of 0.1 add up to a little more or less than 1

    const double draw = rand.NextDouble();
    if (items.empty())
        throw RuleError("抽選対象が無いです。");

    double sum = 0;
    for (const auto& item : items)
        sum += item.Rate;
    if (sum > 1 + RoundingSlack)
        throw RuleError("抽選レートの合計が1を超えてます。");

    double total = 0;
    for (const auto& item : items)
    {
        if (item.Rate <= 0)
            continue;
        total += item.Rate;
        if (draw <= total)
            return item;
    }
    return items.back();
}

// An item of weight 3 wins for three draws in a row, the first item for the lowest ones.
template <class Items>
auto WeightLottery(const Items& items, IRand& rand)
{
    if (items.empty())
        throw RuleError("抽選対象が無いです。");
    if (std::any_of(items.begin(), items.end(), [](const auto& item) { return item.Weight < 1; }))
        throw RuleError("不正なWeight指定");

    int32_t sum = 0;
    for (const auto& item : items)
        if (__builtin_add_overflow(sum, item.Weight, &sum))
            throw RuleError("the weights add up to more than 32 bits hold");

    const int32_t draw = rand.NextInt(sum);
    int32_t total = 0;
    for (const auto& item : items)
    {
        total += item.Weight;
        if (total > draw)
            return item;
    }
    throw RuleError("なんかおかしい");
}

} // namespace LotteryUtil
} // namespace Shared
