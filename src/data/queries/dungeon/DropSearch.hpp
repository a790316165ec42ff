// What can be found on a quest's way.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/item_names.hpp"

namespace App::DropSearch
{

struct RewardResult
{
    // Starts as a present but empty list, so a quest without finds can be scanned like any other.
    List<Ref<const MstRewardRecord>> RewardRecords = List<Ref<const MstRewardRecord>>::Empty();

    // Both must match, as ids are told apart by item type.
    bool IsContainId(MstItemTypeEnum type, int64_t id) const;
    int64_t GetHighestWeaponRarityId(const MasterdataAccessor& master = MasterdataAccessor::Instance()) const;
};

RewardResult GetDropReward(int64_t questId, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App::DropSearch
