#pragma once
#include <cstdint>

namespace Shared
{

// The whole value `diffStep` steps after `under` on the way to `upper` in `totalStep` steps. Each step is cut to two
// decimals, so the last one need not reach `upper`: a table takes its own row's value where it has one.
int64_t CalcLinerValue(int64_t under, int64_t upper, int64_t totalStep, int64_t diffStep);

} // namespace Shared
