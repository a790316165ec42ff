// The rewards of final rankings. A row covers the places from its own up to the one before the next row's.
#pragma once
#include "data/master/MasterTable.hpp"

namespace Shared
{

template <class Reward>
List<Ref<const Reward>> GetRewardSet(const MasterTable<Reward>& table, int64_t setId)
{
    return setId > 0 ? table.GetSet(setId) : List<Ref<const Reward>>::Empty();
}

// What the last row up to this place names, and nothing above the first one. The rows come in the order of their
// places.
template <class Reward, class Row>
List<Ref<const Reward>> GetRewardSetOfPlace(
    const MasterTable<Reward>& table, const List<Ref<const Row>>& rows, int64_t Row::* rewardSet, int64_t place)
{
    int64_t setId = 0;
    for (const auto& row : rows)
        if (row->Order <= place)
            setId = row.get()->*rewardSet;
    return GetRewardSet(table, setId);
}

} // namespace Shared
