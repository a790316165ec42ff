#include "wall/show/WallDefenseEliminationReportSetting.hpp"

#include "data/queries/mission/MstMissionSetRecordExtensions.hpp"

namespace App
{

using enum MstMissionActionTypeEnum;

WallDefenseEliminationReportSetting WallDefenseEliminationReportSetting::Of(
    int64_t wdId, int64_t beforeLevel, int64_t currentLevel)
{
    const auto& master = MasterdataAccessor::Instance();
    const auto missions = master.Get<MstWdMissionRecord>().FindAll(
        [](const auto& mission)
        {
            return mission.ActionType == WdEnemyWeakBossLvDestroy
                || mission.ActionType == WdEnemyWeakSpecialBossLvDestroy;
        });
    List<Ref<const MstWdMissionSetRecord>> steps;
    for (const auto& mission : missions)
        std::ranges::copy(master.Get<MstWdMissionSetRecord>().FindAll(
                              [&](const auto& step) { return step.Id == wdId && step.MissionId == mission->Id; }),
            std::back_inserter(steps));

    WallDefenseEliminationReportSetting setting;
    setting.PointParams =
        CreatePointParams(WallDefenses::GetWallDefenseWeakSpecialBossRecords(wdId), missions, steps, MaxPoints);
    if (setting.PointParams.empty())
        return setting;
    setting.MaxLevel = setting.PointParams.back().Level;
    setting.BeforeLevel = std::min(beforeLevel, setting.MaxLevel);
    setting.CurrentLevel = std::min(currentLevel, setting.MaxLevel);
    for (const PointParam& point : setting.PointParams)
    {
        setting.BeforeIndex += setting.BeforeLevel >= point.Level;
        setting.CurrentIndex += setting.CurrentLevel >= point.Level;
    }
    return setting;
}

auto WallDefenseEliminationReportSetting::CreatePointParams(const List<Ref<const MstWdEnemyRecord>>& enemyRecords,
    const List<Ref<const MstWdMissionRecord>>& missionRecords,
    const List<Ref<const MstWdMissionSetRecord>>& missionSetRecords, size_t maxSize) -> Points
{
    const auto findMission = [&](MstMissionActionTypeEnum action)
    {
        const auto found = std::ranges::find(missionRecords, action, [](const auto& row) { return row->ActionType; });
        return found == missionRecords.end() ? nullptr : *found;
    };
    const auto findStep = [&](const auto& mission, std::optional<int64_t> subId)
    {
        const auto found = std::ranges::find_if(missionSetRecords, [&](const auto& step)
            { return mission && step->MissionId == mission->Id && step->SubId == subId.value_or(step->SubId); });
        return found == missionSetRecords.end() ? nullptr : *found;
    };
    const auto weakBoss = findMission(WdEnemyWeakBossLvDestroy),
               specialBoss = findMission(WdEnemyWeakSpecialBossLvDestroy);

    Points points;
    for (const auto& enemy : enemyRecords)
    {
        if (points.size() == std::min(maxSize, missionSetRecords.size()))
            break;
        auto step = specialBoss && specialBoss->ActionTarget == enemy->AppearLv ? findStep(specialBoss, {}) : nullptr;
        if (!step && weakBoss)
            step = findStep(weakBoss, weakBoss->ActionTarget ? enemy->AppearLv / weakBoss->ActionTarget : 0);
        const auto rewards = GetRewardRecords(step, MasterdataAccessor::Instance());
        if (rewards.empty())
            break;
        points.push_back({enemy->AppearLv, rewards.front()->ItemId, rewards.front()->ItemType, enemy});
    }
    return points;
}

} // namespace App
