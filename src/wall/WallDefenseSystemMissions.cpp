/*
 * Keeps a running count of chores for each kind of foe and each counted action, so that progress
 * can be shown step by step for each notification. InitMissionProgressData takes the starting
 * counts from the player's data, AddMissionProgressData adds one notification at a time, and
 * GetMissionProgressCount turns a count into progress and goal.
 */
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/rules/event/EventMissions.hpp"
#include "records/user/mission.hpp"
#include "records/user/user_data.hpp"
#include "wall/WallDefenseSystem.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Action = MstMissionActionTypeEnum;

constexpr std::array Counted = {Action::WallDefEnemyRankAttackCount, Action::WallDefEnemyRankSearchCount,
    Action::WallDefEnemyRankFinishCount, Action::WallDefEnemyRankMVPCount};

} // namespace

void WallDefenseSystem::InitMissionProgressData()
{
    // Counts are assigned, not added, so calling this again drops what notifications have added
    // since. It has to run before the player's data holds the new events, or those would be
    // counted twice.
    for (const auto& [name, type] : ValuesOf<MstWdEnemyTypeEnum>())
        for (const Action action : Counted)
        {
            const auto enemyType = MstWdEnemyTypeEnum(type);
            _missionCounts[{enemyType, action}] = GetMissionCount(action, enemyType);
        }
}

int64_t WallDefenseSystem::GetMissionCount(MstMissionActionTypeEnum action, MstWdEnemyTypeEnum enemyType) const
{
    const auto mission = GetWdMissionRecord(Master().Get<MstWdMissionRecord>(), action, enemyType);
    // A chore without a record, or one that the player has no data for, starts from 0.
    const auto data =
        mission ? GetWallDefenseMissionData(Hub()->User().WalldefenseMissions, GetEventId(), mission->Id) : nullptr;
    return data ? GetFractionByTotalCountWithoutRewardState(
                      Master().Get<MstWdMissionSetRecord>(), GetEventId(), mission->Id, data->Count, false)
                      .first
                : 0;
}

Ref<MissionData> WallDefenseSystem::GetWallDefenseMissionData(
    const List<Ref<MissionData>>& missions, int64_t eventId, int64_t missionId)
{
    const auto found = std::ranges::find_if(
        missions, [&](const auto& mission) { return mission->EventId == eventId && mission->MissionId == missionId; });
    return found == missions.end() ? nullptr : *found;
}

void WallDefenseSystem::AddMissionProgressData(const NotificationParam& notification)
{
    const int64_t userId = Hub()->GetUserId();
    // Adds 1 or 0. If the player finished the foe but neither found it nor was its MVP, attack and
    // finish go up by one and the other two stay.
    const auto count = [&](Action action, bool isCounted)
    { _missionCounts[{notification.EnemyType, action}] += isCounted; };
    count(Action::WallDefEnemyRankAttackCount, true);
    count(Action::WallDefEnemyRankSearchCount,
        userId == notification.SearcherUserId && notification.NeedMissionCountUpSearch);
    count(Action::WallDefEnemyRankFinishCount, userId == notification.FinisherUserId);
    count(Action::WallDefEnemyRankMVPCount, userId == notification.MvpUserId);
}

std::pair<int64_t, int64_t> WallDefenseSystem::GetMissionProgressCount(
    MstMissionActionTypeEnum action, MstWdEnemyTypeEnum enemyType) const
{
    const auto mission = GetWdMissionRecord(Master().Get<MstWdMissionRecord>(), action, enemyType);
    const auto counted = _missionCounts.find({enemyType, action});
    // Gives 0 and 0 when there is no such chore or its count was never set up, so a caller must
    // not divide by the second number unchecked.
    return mission && counted != _missionCounts.end()
        ? GetFractionByTotalCountWithoutRewardState(
              Master().Get<MstWdMissionSetRecord>(), GetEventId(), mission->Id, counted->second, true)
        : std::pair<int64_t, int64_t>();
}

} // namespace App
