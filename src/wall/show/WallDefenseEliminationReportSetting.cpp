/*
 * Turns the master records and two levels into what the report's map and gauge work with. Of
 * builds the list of points first, since the highest level and both indexes come from it. Each
 * point joins an enemy's level with the first reward of the mission step that belongs to it.
 */
#include "wall/show/WallDefenseEliminationReportSetting.hpp"

#include "data/queries/mission/MstMissionSetRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"

namespace App
{

WallDefenseEliminationReportSetting WallDefenseEliminationReportSetting::Of(
    int64_t wdId, int64_t beforeLevel, int64_t currentLevel)
{
    WallDefenseEliminationReportSetting setting;
    setting.PointParams = CreatePointParams(wdId);
    // Without points the levels and indexes keep their defaults, and the report ends at once.
    if (setting.PointParams.empty())
        return setting;
    // This relies on the points being in rising order of level.
    setting.MaxLevel = setting.PointParams.back().Level;
    setting.BeforeLevel = std::min(beforeLevel, setting.MaxLevel);
    setting.CurrentLevel = std::min(currentLevel, setting.MaxLevel);
    for (const PointParam& point : setting.PointParams)
    {
        // Each comparison adds 1 for a point that is reached. With points at 10, 20 and 30, level
        // 25 moves the index on by two.
        setting.BeforeIndex += setting.BeforeLevel >= point.Level;
        setting.CurrentIndex += setting.CurrentLevel >= point.Level;
    }
    return setting;
}

auto WallDefenseEliminationReportSetting::CreatePointParams(int64_t wdId) -> Points
{
    const auto& master = Master();
    const auto findMission = [&](MstMissionActionTypeEnum action)
    { return FindBy(master.Get<MstWdMissionRecord>(), &MstWdMissionRecord::ActionType, action); };
    const auto findSteps = [&](const MstWdMissionRecord* mission)
    {
        // A mission that was not found has no steps. The code below relies on it: where there are
        // steps, their mission is not null.
        return master.Get<MstWdMissionSetRecord>().FindAll(
            [&](const auto& step) { return mission && step.Id == wdId && step.MissionId == mission->Id; });
    };
    const auto boss = findMission(MstMissionActionTypeEnum::WdEnemyWeakBossLvDestroy); // a step every so many levels
    const auto lastBoss = findMission(MstMissionActionTypeEnum::WdEnemyWeakSpecialBossLvDestroy);
    const auto steps = findSteps(boss), lastSteps = findSteps(lastBoss);
    const size_t most = std::min(MaxPoints, steps.size() + lastSteps.size());

    Points points;
    for (const auto& enemy : WallDefenses::GetWallDefenseWeakSpecialBossRecords(wdId))
    {
        const bool isLast = !lastSteps.empty() && lastBoss->ActionTarget == enemy->AppearLv;
        // The step's SubId is the number of whole stages up to the enemy's level. With a target of
        // 10, level 30 belongs to step 3. A target of 0 matches nothing and is never divided by.
        const auto found = std::ranges::find_if(steps,
            [&](const auto& row) { return boss->ActionTarget && row->SubId == enemy->AppearLv / boss->ActionTarget; });
        const auto rewards = GetRewardRecords(isLast ? lastSteps.front()
                : found == steps.end()               ? nullptr
                                                     : *found,
            master);
        // The list ends at the first enemy without a reward; later ones are not looked at, so the
        // points have no gaps.
        if (points.size() == most || rewards.empty())
            break;
        points.push_back({enemy->AppearLv, rewards.front()->ItemId, rewards.front()->ItemType, enemy});
    }
    return points;
}

} // namespace App
