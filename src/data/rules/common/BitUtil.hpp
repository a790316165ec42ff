// Sets of flags, numbered from 1, in 64-bit words. A number outside the set is never on and can't be set.
#pragma once
#include "base/Text.hpp"

#include <cstdint>

namespace Shared::BitUtil
{

constexpr int32_t BitNum = 64;

constexpr int64_t GetBitShift(int32_t bitPos) { return int64_t(uint64_t(1) << (uint32_t(bitPos) % BitNum)); }

struct SimpleLong
{
    int64_t Bit = 0;

    static constexpr int32_t GetMaxIndex() { return BitNum; }
    void Set(int32_t idx, bool onOff);
    bool IsOn(int32_t idx) const;
};

struct ArrayLong
{
    List<int64_t> BitArray;

    bool IsValid() const { return !BitArray.empty(); }
    int32_t GetMaxIndex() const { return IsValid() ? int32_t(BitArray.size()) * BitNum : 1; }
    void Set(int32_t idx, bool onOff);
    bool IsOn(int32_t idx) const;
};

} // namespace Shared::BitUtil
