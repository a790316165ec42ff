#include "spirits/SpiritMaterialSelect.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

// Crumbs, wick ends, candle stubs and whole candles.
std::vector<SpiritFood> Stocks(std::array<int64_t, 4> counts)
{
    return {{20, counts[0]}, {100, counts[1]}, {500, counts[2]}, {2500, counts[3]}};
}

struct ChoiceCase
{
    const char* Name;
    std::array<int64_t, 4> Held;
    int64_t Need;
    std::vector<int64_t> Chosen;
};

const ChoiceCase Choices[] = {
    {"the large ones first", {50, 50, 50, 50}, 3220, {1, 2, 1, 1}},
    {"the last crumb may be lost in part", {50, 0, 0, 0}, 110, {6, 0, 0, 0}},
    {"all there is", {3, 0, 1, 0}, 9999, {3, 0, 1, 0}},
    {"crumbs go back when a wick end is needed after all", {2, 3, 0, 0}, 250, {0, 3, 0, 0}},
    {"crumbs go back when a large one covers them", {3, 0, 0, 1}, 300, {0, 0, 0, 1}},
    {"nothing for a full one", {9, 9, 9, 9}, 0, {0, 0, 0, 0}},
    {"nothing to give", {0, 0, 0, 0}, 100, {0, 0, 0, 0}},
};

struct SurplusCase
{
    std::array<int64_t, 4> Chosen;
    int64_t Need;
    bool IsSurplus;
};

const SurplusCase Surpluses[] = {
    {{0, 0, 0, 0}, 100, false}, {{6, 0, 0, 0}, 110, false}, {{6, 0, 0, 0}, 100, false}, // by exactly one crumb
    {{6, 0, 0, 0}, 99, true}, {{1, 0, 0, 1}, 2500, false}, {{0, 0, 0, 1}, 10, false}, // a smaller loss can't be had
};

} // namespace

TEST(SpiritFood, IsChosenForWhatIsNeeded)
{
    for (const auto& line : Choices)
        EXPECT_EQ(ChooseFood(Stocks(line.Held), line.Need), line.Chosen) << line.Name;
}

TEST(SpiritFood, IsTooMuchBeyondTheSmallestOne)
{
    for (const auto& line : Surpluses)
        EXPECT_EQ(IsSurplus(Stocks(line.Chosen), line.Need), line.IsSurplus) << line.Need;
}
