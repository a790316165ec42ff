/*
 * Scales a generator's high bits: a draw of 2^31 from 0 to 10 gives 5; equal bounds give min but
 * still cost a draw.
 */
#include "data/rules/common/RandUtil.hpp"

#include "data/rules/common/RuleError.hpp"

namespace Shared
{

int32_t RandUtil::NextInt(int32_t min, int32_t max)
{
    if (max < min)
        throw RuleError("a random number from an empty range");
    const uint64_t draw = _source() >> 32;
    return int32_t(min + int64_t(draw * (uint64_t(int64_t(max) - min)) >> 32));
}

double RandUtil::NextDouble() { return double(_source() >> 11) * 0x1p-53; }

} // namespace Shared
