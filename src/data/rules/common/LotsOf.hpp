#pragma once
#include "data/master/MasterTable.hpp"
#include "data/rules/common/LotteryUtil.hpp"

#include <vector>

namespace Shared
{

// The rows of a set as lots: each weighs what it says and stands for what this field names.
template <class T>
std::vector<CommonWeightLottery> LotsOf(const MasterRowSet<T>& rows, int64_t T::* id)
{
    std::vector<CommonWeightLottery> lots;
    for (const T& row : rows)
        lots.push_back({{row.Weight}, row.*id});
    return lots;
}

} // namespace Shared
