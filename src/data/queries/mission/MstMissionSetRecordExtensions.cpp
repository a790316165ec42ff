/*
 * Finds a mission's step and the rewards it brings. A step is picked by mission id and sub id
 * together, and its reward set is then resolved row by row into reward records. All step types
 * share one template for this, behind an overload for each. Only the overload for common events
 * changes the result, by removing missing rewards.
 */
#include "data/queries/mission/MstMissionSetRecordExtensions.hpp"

#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/mission.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"

namespace App
{

namespace
{

// Works for any step type with a RewardSet field, so a new kind of mission needs only another
// overload.
template <class Set>
List<Ref<const MstRewardRecord>> RewardsOf(const Set* step, const MasterdataAccessor& master)
{
    auto rewards = List<Ref<const MstRewardRecord>>::Empty();
    if (step)
        for (const auto& row : master.Get<MstMissionRewardSetRecord>().Each(step->RewardSet))
            rewards.push_back(master.Get<MstRewardRecord>().Get(row.RewardId));
    return rewards;
}

} // namespace

Ref<const MstMissionSetRecord> GetMissionSetRecord(
    const MasterTable<MstMissionSetRecord>& table, int64_t missionId, int64_t subId)
{
    return table.Find([&](const auto& row) { return row.Id == missionId && row.SubId == subId; });
}

// The two lookups are independent: an unknown sub id gives a null step beside a valid mission, so
// check each half.
std::pair<Ref<const MstMissionSetRecord>, Ref<const MstMissionRecord>> GetMissionTuple(
    const MasterTable<MstMissionSetRecord>& table, const MasterdataAccessor& master, int64_t missionId, int64_t subId)
{
    return {GetMissionSetRecord(table, missionId, subId), master.Get<MstMissionRecord>().Get(missionId)};
}

List<Ref<const MstRewardRecord>> GetRewardRecords(const MstMissionSetRecord* step, const MasterdataAccessor& master)
{
    return RewardsOf(step, master);
}

List<Ref<const MstRewardRecord>> GetRewardRecords(
    const MstEscapeMissionSetRecord* step, const MasterdataAccessor& master)
{
    return RewardsOf(step, master);
}

List<Ref<const MstRewardRecord>> GetRewardRecords(
    const MstRescueMissionSetRecord* step, const MasterdataAccessor& master)
{
    return RewardsOf(step, master);
}

List<Ref<const MstRewardRecord>> GetRewardRecords(const MstWdMissionSetRecord* step, const MasterdataAccessor& master)
{
    return RewardsOf(step, master);
}

List<Ref<const MstRewardRecord>> GetRewardRecords(
    const MstCommonEventMissionSetRecord* step, const MasterdataAccessor& master)
{
    auto rewards = RewardsOf(step, master);
    // Three rows with one missing reward give two entries here but three, one of them null, in the
    // other overloads. Positions therefore no longer match the rows of the set.
    std::erase(rewards, nullptr);
    return rewards;
}

} // namespace App
