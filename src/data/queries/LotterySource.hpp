// The client's one sequence of random numbers, for all lotteries that aren't given another. The hub sets it up.
#pragma once
#include "data/rules/common/LotteryUtil.hpp"

namespace Shared::LotteryUtil
{

inline IRand* ClientRand = nullptr;

inline void SetRand(IRand& rand) { ClientRand = &rand; }
inline IRand& GetRand() { return ClientRand ? *ClientRand : throw RuleError("no random source is set"); }

inline double NextDouble() { return GetRand().NextDouble(); }
inline int32_t NextInt() { return GetRand().NextInt(); }
inline int32_t NextInt(int32_t max) { return GetRand().NextInt(max); }
inline int32_t NextInt(int32_t min, int32_t max) { return GetRand().NextInt(min, max); }
template <class Items>
auto RateLottery(const Items& items)
{
    return RateLottery(items, GetRand());
}
template <class Items>
auto WeightLottery(const Items& items)
{
    return WeightLottery(items, GetRand());
}

} // namespace Shared::LotteryUtil
