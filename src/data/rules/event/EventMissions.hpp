// The missions of the timed events. Each mission has a row for every step, and each run of an event its own rows.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"
#include "records/master/escape_names.hpp"
#include "records/master/rescue_names.hpp"
#include "records/master/wall_defense_names.hpp"

#include <utility>

namespace Shared
{

template <class Set>
List<Ref<const Set>> GetListByEventId(const MasterTable<Set>& table, int64_t eventId)
{
    return table.FindAll([&](const Set& row) { return row.Id == eventId; });
}

Ref<const MstEscapeMissionSetRecord> GetMissionSetRecord(
    const MstEscapeMissionRecord* mission, const MasterdataAccessor& master, int64_t subId, int64_t eventId);
Ref<const MstRescueMissionSetRecord> GetMissionSetRecord(
    const MstRescueMissionRecord* mission, const MasterdataAccessor& master, int64_t subId, int64_t eventId);
Ref<const MstWdMissionSetRecord> GetMissionSetRecord(
    const MstWdMissionRecord* mission, const MasterdataAccessor& master, int64_t subId, int64_t eventId);

bool IsDaily(MstMissionCategoryEnum category);

// The player's count and what the current step asks for. A count that has just reached it shows this step, or the next
// one when `isNextOnEqual`.
std::pair<int64_t, int64_t> GetFractionByTotalCountWithoutRewardState(const MasterTable<MstWdMissionSetRecord>& table,
    int64_t eventId, int64_t missionId, int64_t count, bool isNextOnEqual);

} // namespace Shared
