/*
 * Lists a character's bond rewards for one user at one moment. Basic and extra rows go through the
 * same step, which marks each as received or locked, and are then merged by the points they need.
 * The marks are a snapshot: after points or receipts change, the list must be built again.
 */
#include "data/rules/chara/BondRewards.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"
#include "records/user/chara.hpp"

#include <algorithm>

namespace Shared
{

// A reward that needs 0 points is not receivable, even when it is neither locked nor received.
bool BondReward::IsReceivable() const { return Reward && Reward->Id > 0 && TotalPoint >= 1 && !IsLock && !IsGet; }

std::vector<BondReward> GetCharaBondRewardList(
    const MasterdataAccessor& master, const UserData* user, int64_t charaId, Time now)
{
    std::vector<BondReward> rewards;
    const auto set = charaId > 0
        ? FindBy(master.Get<MstCharaBondRewardSetRecord>(), &MstCharaBondRewardSetRecord::CharaId, charaId)
        : nullptr;
    if (!set || !user)
        return rewards;
    const int64_t total = GetCharaTotalBondPoint(user, charaId);
    const auto* received = FindFirst(
        user->CharaBondRewards, [charaId](const CharaBondRewardData& record) { return record.CharaId == charaId; });
    const Time checked = received ? received->LastCheckTime : DateTimeDef::PelDateTimeMin;
    const auto add = [&](const auto& rows)
    {
        // Rewards added later than now are left out. Received needs both enough points at the last
        // receipt and an AddDate no later than the last check: after a receipt at 500 points, a
        // reward for 300 that was added since is still open.
        for (const auto& row : rows)
            if (row.Id > 0 && row.AddDate <= now)
                rewards.push_back({.Reward = master.Get<MstRewardRecord>().Get(row.RewardId),
                    .TotalPoint = row.TotalBond,
                    .AddDate = row.AddDate,
                    .IsGet = received && row.AddDate <= checked && received->GetRewardBondPoint >= row.TotalBond,
                    .IsLock = total < row.TotalBond});
    };
    add(master.Get<MstCharaBondBasicRewardRecord>().Each(set->CharaBondBasicReward));
    add(master.Get<MstCharaBondExtraRewardRecord>().Each(set->CharaBondExtraReward));
    // Stable, so that at equal points basic rewards stay before extra ones.
    std::ranges::stable_sort(rewards, {}, &BondReward::TotalPoint);
    return rewards;
}

} // namespace Shared
