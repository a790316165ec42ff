/*
 * Looks up the rewards of a login bonus and the parameters of a local notification in their master
 * tables.
 */
#include "data/queries/home/MstLoginBonusRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/home.hpp"

namespace App
{

List<Ref<const MstLoginBonusRewardSetRecord>> GetLoginBonusReward(
    const MstLoginBonusRecord* bonus, const MasterdataAccessor& master)
{
    // Several reward rows share one Id, which names the set and not the row, so all matches are
    // collected and Idx alone gives their order.
    const int64_t setId = FieldOf(bonus, &MstLoginBonusRecord::LoginBonusRewardSetId);
    return Sorted(FindAllBy(master.Get<MstLoginBonusRewardSetRecord>(), &MstLoginBonusRewardSetRecord::Id, setId),
        &MstLoginBonusRewardSetRecord::Idx);
}

Ref<const MstNotificationLocalParamRecord> GetRecord(
    const MasterTable<MstNotificationLocalParamRecord>& table, MstNotificationLocalEnum local)
{
    return FindBy(table, &MstNotificationLocalParamRecord::Local, local);
}

} // namespace App
