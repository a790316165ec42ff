// Missions have a row for every step. Those of timed events stand in tables of their own, with rows for every run.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/master/escape_names.hpp"
#include "records/master/event_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/mission_names.hpp"
#include "records/master/rescue_names.hpp"
#include "records/master/wall_defense_names.hpp"

#include <type_traits>
#include <utility>

namespace App
{

// ---- ordinary missions

Ref<const MstMissionSetRecord> GetMissionSetRecord(
    const MasterTable<MstMissionSetRecord>& table, int64_t missionId, int64_t subId);
std::pair<Ref<const MstMissionSetRecord>, Ref<const MstMissionRecord>> GetMissionTuple(
    const MasterTable<MstMissionSetRecord>& table, const MasterdataAccessor& master, int64_t missionId, int64_t subId);

// The steps of a mission; of all missions of an event's run for those of events. Those of rescues stand mission by
// mission.
template <class Set>
List<Ref<const Set>> GetMissionSetRecords(const MasterTable<Set>& table, int64_t id)
{
    auto steps = Sorted(FindAllBy(table, &Set::Id, id), &Set::SubId);
    if constexpr (std::is_same_v<Set, MstRescueMissionSetRecord>)
        return Sorted(std::move(steps), &Set::MissionId);
    else
        return steps;
}

// ---- missions of events

template <class Set>
struct MissionOf;
template <>
struct MissionOf<MstCommonEventMissionSetRecord>
{
    using Type = MstCommonEventMissionRecord;
};
template <>
struct MissionOf<MstEscapeMissionSetRecord>
{
    using Type = MstEscapeMissionRecord;
};
template <>
struct MissionOf<MstRescueMissionSetRecord>
{
    using Type = MstRescueMissionRecord;
};
template <>
struct MissionOf<MstWdMissionSetRecord>
{
    using Type = MstWdMissionRecord;
};

template <class Set>
Ref<const Set> GetMissionSetRecord(const MasterTable<Set>& table, int64_t eventId, int64_t missionId, int64_t subId)
{
    return table.Find(
        [&](const Set& row) { return row.Id == eventId && row.MissionId == missionId && row.SubId == subId; });
}

template <class Set>
std::pair<Ref<const Set>, Ref<const typename MissionOf<Set>::Type>> GetMissionTuple(
    const MasterTable<Set>& table, const MasterdataAccessor& master, int64_t eventId, int64_t missionId, int64_t subId)
{
    return {GetMissionSetRecord(table, eventId, missionId, subId),
        master.Get<typename MissionOf<Set>::Type>().Get(missionId)};
}

// ---- what a step brings; none for a reward that is missing, but missions of common events leave it out

List<Ref<const MstRewardRecord>> GetRewardRecords(const MstMissionSetRecord* step, const MasterdataAccessor& master);
List<Ref<const MstRewardRecord>> GetRewardRecords(
    const MstEscapeMissionSetRecord* step, const MasterdataAccessor& master);
List<Ref<const MstRewardRecord>> GetRewardRecords(
    const MstRescueMissionSetRecord* step, const MasterdataAccessor& master);
List<Ref<const MstRewardRecord>> GetRewardRecords(const MstWdMissionSetRecord* step, const MasterdataAccessor& master);
List<Ref<const MstRewardRecord>> GetRewardRecords(
    const MstCommonEventMissionSetRecord* step, const MasterdataAccessor& master);

} // namespace App
