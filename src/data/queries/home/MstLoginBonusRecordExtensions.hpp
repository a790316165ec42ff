// Login bonuses, and the notifications that bring players back.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/home_names.hpp"

namespace App
{

List<Ref<const MstLoginBonusRewardSetRecord>> GetLoginBonusReward(
    const MstLoginBonusRecord* bonus, const MasterdataAccessor& master); // day by day
Ref<const MstNotificationLocalParamRecord> GetRecord(
    const MasterTable<MstNotificationLocalParamRecord>& table, MstNotificationLocalEnum local);

} // namespace App
