#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/item_names.hpp"
#include "records/user/user_data_names.hpp"

#include <vector>

namespace Shared
{

// A reward for all of a character's bonds together.
struct BondReward
{
    Ref<const MstRewardRecord> Reward;
    int64_t TotalPoint = 0; // needed
    Time AddDate; // from when on it can be had
    bool IsGet = false;
    bool IsLock = false; // not reached yet

    bool IsReceivable() const;
};
// Those of today, by rising points.
std::vector<BondReward> GetCharaBondRewardList(
    const MasterdataAccessor& master, const UserData* user, int64_t charaId, Time now);

} // namespace Shared
