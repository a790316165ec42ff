/*
 * Interpolates in steps cut to hundredths: from 10 to 20 in 3 steps each is 3.33, so the third
 * ends at 19.
 */
#include "data/rules/common/MstRecordExtensions.hpp"

#include "data/rules/common/FixedValueInt64.hpp"

namespace Shared
{

int64_t CalcLinerValue(int64_t under, int64_t upper, int64_t totalStep, int64_t diffStep)
{
    if (totalStep < 1)
        return upper;
    const FixedValueInt64 step = (FixedValueInt64(upper) - under) / totalStep;
    return int64_t(under + step * diffStep);
}

} // namespace Shared
