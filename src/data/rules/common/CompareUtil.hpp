// Three-way comparisons of ids, levels and counts: -1, 0 or 1.
#pragma once
#include <cstdint>

namespace Shared::CompareUtil
{

constexpr int32_t Result(int64_t difference) { return difference > 0 ? 1 : difference < 0 ? -1 : 0; }
constexpr int32_t ToAscending(int64_t l, int64_t r) { return Result(int64_t(uint64_t(l) - uint64_t(r))); }
constexpr int32_t ToDescending(int64_t l, int64_t r) { return ToAscending(r, l); }

} // namespace Shared::CompareUtil
