/*
 * Maps flag numbers from 1 to bits from 0 and ignores numbers outside the set.
 */
#include "data/rules/common/BitUtil.hpp"

namespace Shared::BitUtil
{

namespace
{

void SetIn(int64_t& word, int32_t bitPos, bool onOff)
{
    if (onOff)
        word |= GetBitShift(bitPos);
    else
        word &= ~GetBitShift(bitPos);
}

} // namespace

void SimpleLong::Set(int32_t idx, bool onOff)
{
    if (idx >= 1 && idx <= GetMaxIndex())
        SetIn(Bit, idx - 1, onOff);
}

bool SimpleLong::IsOn(int32_t idx) const
{
    return idx >= 1 && idx <= GetMaxIndex() && (Bit & GetBitShift(idx - 1)) != 0;
}

void ArrayLong::Set(int32_t idx, bool onOff)
{
    // IsValid is needed besides the range, as an empty array still reports a highest number of 1.
    // Flag 65 is bit 0 of the second word.
    if (IsValid() && idx >= 1 && idx <= GetMaxIndex())
        SetIn(BitArray[(idx - 1) / BitNum], (idx - 1) % BitNum, onOff);
}

bool ArrayLong::IsOn(int32_t idx) const
{
    return IsValid() && idx >= 1 && idx <= GetMaxIndex()
        && (BitArray[(idx - 1) / BitNum] & GetBitShift((idx - 1) % BitNum)) != 0;
}

} // namespace Shared::BitUtil
