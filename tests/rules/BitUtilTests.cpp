/*
 * Pins down how flag numbers map to bits: they count from one, and numbers outside the storage are
 * ignored.
 */
#include "data/rules/common/BitUtil.hpp"
#include "tests/Main.hpp"

using namespace Shared;

TEST(BitUtil, KeepsFlagsFromOneOn)
{
    BitUtil::ArrayLong walked{{0, 0}};
    for (const int32_t idx : {0, 1, 64, 65, 128, 129, -5})
        walked.Set(idx, true);
    // Flag 1 is bit 0 and flag 64 the sign bit of the first word; 65 and 128 are the same bits of
    // the second. 0, 129 and -5 leave no trace.
    EXPECT_EQ(walked.BitArray, (List<int64_t>{INT64_MIN + 1, INT64_MIN + 1}));
    walked.Set(65, false);
    EXPECT_TRUE(walked.IsOn(64) && !walked.IsOn(65) && walked.IsOn(128) && !walked.IsOn(129) && !walked.IsOn(0));

    BitUtil::ArrayLong none;
    none.Set(1, true);
    EXPECT_FALSE(none.IsOn(1));
    EXPECT_EQ(none.GetMaxIndex(), 1);

    BitUtil::SimpleLong picked;
    picked.Set(64, true);
    picked.Set(65, true);
    EXPECT_EQ(picked.Bit, INT64_MIN);
    EXPECT_TRUE(picked.IsOn(64) && !picked.IsOn(65));
}
