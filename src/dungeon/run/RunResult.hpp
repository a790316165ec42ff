#pragma once
#include "dungeon/run/RunBase.hpp"

namespace App
{

struct QuestResultDiffData;

// How a run ends, what the server hears of it, and the screens that follow.
class RunResult : public virtual RunBase
{
public:
    void SetResultInfoByDungeonExit(int32_t destNo) { _dungeonInfo.ResultInfo.SetResultWin(destNo); }
    void SetResultInfoByForceExit(DungeonDefine::DungeonExitResultEnum result, int32_t destNo);
    MstDungeonStarEnum GetStarMissionResult() const;
    DungeonExploringResultType GetResultType() const override { return _dungeonInfo.LatestResult; }

protected:
    virtual Routine UpdateResult(); // of the state

    Routine UpdateQuestResultStart(Ref<DungeonResultData> dungeonResult, List<int64_t> battleBondupCharaIds,
        Ref<QuestResultDiffData> beforeDiffData, Ref<QuestResultDiffData> afterDiffData,
        MstDungeonStarEnum currentStarMission);
    virtual Routine UpdateQuestResultEnd();
    Routine UpdateStoryTourPointResultStart(Ref<DungeonResultData> dungeonResult);
    virtual Routine UpdateGameOverStart();
    virtual Routine UpdateGameOverEnd();
    virtual Routine UpdateCamp(Ref<DungeonResultData> dungeonResult, int64_t findFoodNum);

    List<int64_t> _battleBondUpCharaIds;
};

} // namespace App
