/*
 * Checks a number kept as an int64 count of hundredths: how doubles and floats round into it, how
 * it calculates and how it prints. Raw builds a value from bare hundredths, which keeps the
 * arithmetic and text tables free of rounding on the way in. Each test walks a table of cases.
 */
#include "data/rules/common/FixedValueInt64.hpp"
#include "tests/Main.hpp"

#include <cmath>
#include <limits>

using namespace Shared;

namespace
{

using Fixed = FixedValueInt64;
constexpr int64_t Most = std::numeric_limits<int64_t>::max(), Least = std::numeric_limits<int64_t>::min();

Fixed Raw(int64_t hundredths) { return Fixed::OfHundredths(hundredths); }

} // namespace

TEST(FixedValueInt64, RoundsInThePrecisionOfTheNumber)
{
    struct Case
    {
        double Number;
        int64_t FromDouble, FromFloat;
    };
    // Exact ties go to the even hundredth: 12.5 gives 12, 37.5 gives 38. 0.29 must not be cut to
    // 28, though 0.29 * 100 falls just below 29 in binary. NaN becomes 0, and numbers out of range
    // stop at the int64 limits.
    for (const auto& [number, fromDouble, fromFloat] :
        {Case{0.125, 12, 12}, {0.375, 38, 38}, {-0.125, -12, -12}, {-0.375, -38, -38}, {0.295, 30, 29}, {0.575, 57, 58},
            {2.675, 267, 267}, {1234.565, 123457, 123456}, {0.29, 29, 29}, {19.99, 1999, 1999}, {1.999, 200, 200},
            {-1.999, -200, -200}, {NAN, 0, 0}, {INFINITY, Most, Most}, {-1e30, Least, Least}})
    {
        EXPECT_EQ(Fixed(number).Value, fromDouble) << number;
        EXPECT_EQ(Fixed(float(number)).Value, fromFloat) << number << "f";
    }
}

TEST(FixedValueInt64, Calculates)
{
    struct Case
    {
        Fixed Result;
        int64_t Hundredths;
    };
    // Quotients and products are cut toward zero: -5 * 50 / 100 gives -2. Overflow wraps before
    // the scale is divided out: 10^11 * 10^8 hundredths wraps to -8446744073709551616, then loses
    // two digits. Least / -1 is 0 because Least * 100 wraps to 0.
    const Case cases[] = {{Raw(150) * Raw(150), 225}, {Raw(150) * 7, 1050}, {Raw(150) + 1, 250}, {1 - Raw(150), -50},
        {Raw(100) / Raw(300), 33}, {Raw(-100) / Raw(300), -33}, {int64_t(1) / Raw(3), 3333}, {Raw(500) / 0, 0},
        {Raw(-5) * 0.5f, -2}, {Fixed(1'000'000'000) * 1'000'000, -84'467'440'737'095'516}, {Raw(Most) + Raw(1), Least},
        {Raw(Least) / Raw(-1), 0}, {uint8_t(3), 300}, {int8_t(-3), -300}};
    // The loop must take references, since the case number is the distance of &one from the
    // array's start.
    for (const Case& one : cases)
        EXPECT_EQ(one.Result.Value, one.Hundredths) << "case " << &one - cases;

    EXPECT_EQ(int32_t(Raw(299)), 2);
    EXPECT_EQ(int32_t(Raw(-299)), -2);
    EXPECT_EQ(Raw(1234).ToDouble(), 34 * 0.01 + 12);
    EXPECT_TRUE(Raw(200) == 2 && Raw(200) == 2.0 && Raw(200) == 2.0f && Raw(199) < 2 && Raw(50) >= 0.5f);
}

TEST(FixedValueInt64, ReadsWell)
{
    struct Case
    {
        int64_t Hundredths;
        const char *Full, *Short;
    };
    // Only zeros after the point may go, so 1000 gives 10 and not 1, and -50 keeps its sign
    // although its whole part is 0.
    for (const auto& [hundredths, full, brief] :
        {Case{125, "1.25", "1.25"}, {100, "1.00", "1"}, {1000, "10.00", "10"}, {5, "0.05", "0.05"}, {0, "0.00", "0"},
            {-150, "-1.50", "-1.5"}, {-50, "-0.50", "-0.5"}, {-5, "-0.05", "-0.05"}, {1205, "12.05", "12.05"}})
    {
        EXPECT_EQ(Raw(hundredths).ToString(), full);
        EXPECT_EQ(Raw(hundredths).ToStringOmissionZero(), brief);
    }
}
