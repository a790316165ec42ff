#pragma once
#include "data/master/MasterTable.hpp"

namespace Shared
{

// The whole value `diffStep` steps after `under` on the way to `upper` in `totalStep` steps. Each step is cut to two
// decimals, so the last one need not reach `upper`: a table takes its own row's value where it has one.
int64_t CalcLinerValue(int64_t under, int64_t upper, int64_t totalStep, int64_t diffStep);

// The rows between which a level lies, twice the same where it has its own; none without rows. The highest row stands
// in where there is none on one side.
template <class T>
std::pair<const T*, const T*> RowsAround(const MasterRowSet<T>& rows, int32_t level)
{
    const T *under = nullptr, *upper = nullptr, *highest = nullptr;
    for (const T& row : rows)
    {
        if (!highest || row.Lv >= highest->Lv)
            highest = &row;
        if (row.Lv <= level && (!under || row.Lv >= under->Lv))
            under = &row;
        if (row.Lv >= level && (!upper || row.Lv < upper->Lv))
            upper = &row;
    }
    return {under ? under : highest, upper ? upper : highest};
}

} // namespace Shared
