#pragma once
#include <cstdint>

namespace Shared
{

// Where the lotteries draw from. Client and server agree only while both ask for the same draws in the same order, so
// every call costs a draw, also one that can have only one answer.
class IRand
{
public:
    virtual ~IRand() = default;

    virtual int32_t NextInt() = 0; // 0 to 2147483646
    virtual int32_t NextInt(int32_t max) = 0; // below max; 0 gives 0, a negative max throws
    virtual int32_t NextInt(int32_t min, int32_t max) = 0; // from min on, below max; a max below min throws
    virtual double NextDouble() = 0; // from 0 on, below 1
};

} // namespace Shared
