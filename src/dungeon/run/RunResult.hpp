#pragma once
#include "dungeon/run/RunBase.hpp"
#include "hub/quest/QuestResultData.hpp"
#include "records/user/item.hpp"
#include "records/user/ranking.hpp"

namespace App
{

// How a run ends, what the server hears of it, and the screens that follow.
class RunResult : public virtual RunBase
{
public:
    void SetResultInfoByDungeonExit(int32_t destNo) { _dungeonInfo.ResultInfo.SetResultWin(destNo); }
    void SetResultInfoByForceExit(DungeonDefine::DungeonExitResultEnum result, int32_t destNo);
    MstDungeonStarEnum GetStarMissionResult() const; // none unless it was won
    DungeonExploringResultType GetResultType() const override { return _dungeonInfo.LatestResult; }

protected:
    virtual Routine UpdateResult(); // of the state

    Routine UpdateQuestResultStart(Ref<DungeonResultData> dungeonResult, List<int64_t> battleBondupCharaIds,
        QuestResultDiffData beforeDiffData, QuestResultDiffData afterDiffData, MstDungeonStarEnum currentStarMission);
    virtual Routine UpdateQuestResultEnd();
    virtual Routine UpdateStoryTourPointResultStart(Ref<DungeonResultData> dungeonResult,
        List<Ref<EventItemData>> eventItemDataList, List<Ref<StoryTourInfo>> storyTourInfoList);
    virtual Routine UpdateGameOverStart();
    virtual Routine UpdateGameOverEnd();
    virtual Routine UpdateCamp(Ref<DungeonResultData> dungeonResult, int64_t findFoodNum);
    void HideField(); // its root alone is shown: other scenes stand below it

    List<int64_t> _battleBondUpCharaIds;

private:
    Routine ShowWon(Ref<DungeonResultData> dungeonResult, QuestResultDiffData before, QuestResultDiffData after,
        MstDungeonStarEnum currentStarMission);
    Routine ShowNews(Ref<DungeonResultData> dungeonResult);
    Routine CloseResultScene();
};

} // namespace App
