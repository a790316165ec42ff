/*
 * Finds the step of an event mission and the progress numbers to show for it. The three public
 * lookups differ only in their record types and share one template, so a change to the key applies
 * to all of them. The fraction works on the wall defense steps alone and needs no user data, only
 * the count passed in.
 */
#include "data/rules/event/EventMissions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"

namespace Shared
{

namespace
{

template <class Set, class Mission>
Ref<const Set> StepOf(const Mission* mission, const MasterdataAccessor& master, int64_t subId, int64_t eventId)
{
    if (!mission)
        return nullptr;
    // Id holds the event here, not the row, so all three fields are needed to single out one step.
    return FindSingle(master.Get<Set>(),
        [&](const Set& row) { return row.Id == eventId && row.MissionId == mission->Id && row.SubId == subId; });
}

} // namespace

Ref<const MstEscapeMissionSetRecord> GetMissionSetRecord(
    const MstEscapeMissionRecord* mission, const MasterdataAccessor& master, int64_t subId, int64_t eventId)
{
    return StepOf<MstEscapeMissionSetRecord>(mission, master, subId, eventId);
}

Ref<const MstRescueMissionSetRecord> GetMissionSetRecord(
    const MstRescueMissionRecord* mission, const MasterdataAccessor& master, int64_t subId, int64_t eventId)
{
    return StepOf<MstRescueMissionSetRecord>(mission, master, subId, eventId);
}

Ref<const MstWdMissionSetRecord> GetMissionSetRecord(
    const MstWdMissionRecord* mission, const MasterdataAccessor& master, int64_t subId, int64_t eventId)
{
    return StepOf<MstWdMissionSetRecord>(mission, master, subId, eventId);
}

bool IsDaily(MstMissionCategoryEnum category)
{
    // VIP dailies count as daily too.
    return category == MstMissionCategoryEnum::DAILY || category == MstMissionCategoryEnum::VIP_DAILY;
}

// Walks the steps by SubId and stops at the first one not yet passed, which assumes that
// ClearCount rises with SubId. With steps of 10, 30 and 50, a count of 10 gives 10 of 10, or 10 of
// 30 when isNextOnEqual is set. A mission without steps gives two zeros.
std::pair<int64_t, int64_t> GetFractionByTotalCountWithoutRewardState(const MasterTable<MstWdMissionSetRecord>& table,
    int64_t eventId, int64_t missionId, int64_t count, bool isNextOnEqual)
{
    const auto steps =
        Sorted(table.FindAll([&](const auto& row) { return row.Id == eventId && row.MissionId == missionId; }),
            &MstWdMissionSetRecord::SubId);
    if (steps.empty())
        return {};
    for (const auto& step : steps)
        if (step->ClearCount > count || (step->ClearCount == count && !isNextOnEqual))
            return {count, step->ClearCount};
    // Past the last step the count isn't capped: 60 against a last step of 50 gives 60 of 50.
    return {count, steps.back()->ClearCount};
}

} // namespace Shared
