/*
 * Checks that the bundle scrambler changes the first 256 bytes of a file and leaves the rest as it
 * was, and that a block can be restored alone if its offset and the file's total length are given.
 */
#include "net/protocol/AppScrambler.hpp"
#include "tests/Main.hpp"

using namespace Shared;

TEST(BundleScrambler, CoversTheBeginningOfAFile)
{
    const std::string plain(1000, 'x');
    std::string whole = plain;
    BundleScrambler.Obfuscate(whole.data(), whole.size(), 0, 1000);
    EXPECT_NE(whole.substr(0, 256), plain.substr(0, 256));
    EXPECT_EQ(whole.substr(256), plain.substr(256));

    std::string longer = plain;
    BundleScrambler.Obfuscate(longer.data(), longer.size(), 0, 1001);
    EXPECT_NE(longer.substr(0, 256), whole.substr(0, 256)) << "the phase depends on the length";

    for (const size_t from : {990, 256, 250, 20, 0}) // any block, in any order
    {
        // From 990 just 10 bytes remain, so the count is cut; the block from 250 straddles the
        // border at 256.
        const size_t count = std::min<size_t>(20, 1000 - from);
        std::string block = whole.substr(from, count);
        BundleScrambler.Deobfuscate(block.data(), count, int64_t(from), 1000);
        EXPECT_EQ(block, plain.substr(from, count)) << from;
    }
}
