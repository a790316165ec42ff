/*
 * Checks the random helpers by their limits, by repeating a seed and by counting many draws, with
 * margins wide enough for chance.
 */
#include "core/util/Lottery.hpp"
#include "core/util/RandomExtensions.hpp"
#include "tests/Main.hpp"

#include <algorithm>
#include <numeric>

using namespace App;

TEST(RandUtil, StaysInItsRange)
{
    RandUtil rand(1), same(1);
    int seen[5] = {};
    for (int i = 0; i < 1000; ++i)
    {
        const int32_t number = rand.NextInt(-2, 3);
        ASSERT_TRUE(number >= -2 && number < 3);
        EXPECT_EQ(number, same.NextInt(-2, 3));
        ++seen[number + 2];

        const double real = rand.NextDouble();
        EXPECT_TRUE(real >= 0 && real < 1);
        // Keeps both generators in step, or the next whole numbers would differ.
        same.NextDouble();
    }
    // Five values in 1000 draws come up about 200 times each.
    EXPECT_GT(*std::ranges::min_element(seen), 100);
    EXPECT_EQ(rand.NextInt(0), 0);
    // The width of this range doesn't fit into 32 signed bits.
    EXPECT_GE(rand.NextInt(INT32_MIN, INT32_MAX), INT32_MIN);
    EXPECT_ANY_THROW(rand.NextInt(-1));
    EXPECT_NE(RandUtil().NextInt(), RandUtil().NextInt());
}

TEST(RandUtil, ShufflesWithoutLosingAny)
{
    std::vector<int> list(50);
    std::iota(list.begin(), list.end(), 0);
    const std::vector<int> sorted = list;
    Shuffle(list);
    EXPECT_NE(list, sorted);
    std::ranges::sort(list);
    EXPECT_EQ(list, sorted);
}

TEST(Lottery, DrawsByWeight)
{
    Lottery::SetSeed(5);
    std::map<int64_t, int> won;
    // The weights add up to 4, so id 10 wins about 4000 / 4 = 1000 times, and id 15 with weight 0
    // not once.
    for (int i = 0; i < 4000; ++i)
        ++won[Lottery::Lot({{10, 1}, {15, 0}, {20, 3}})];
    EXPECT_EQ(won.size(), 2u);
    EXPECT_NEAR(won[10], 1000, 150);
    EXPECT_EQ(Lottery::Random(1), 0);
    EXPECT_THROW(Lottery::Lot({{1, 0}}), std::out_of_range);
}
