#pragma once
#include "data/rules/common/IRand.hpp"

#include <climits>

namespace Shared
{

// Draws the same every time: a share of whatever is asked.
class FixedRand : public IRand
{
public:
    explicit FixedRand(double share) : Share(share) {}

    int32_t NextInt() override { return NextInt(INT32_MAX); }
    int32_t NextInt(int32_t max) override { return NextInt(0, max); }
    int32_t NextInt(int32_t min, int32_t max) override { return min + int32_t(double(max - min) * Share); }
    double NextDouble() override { return Share; }

    double Share;
};

} // namespace Shared
