#include "dungeon/run/RunResult.hpp"

namespace App
{

void RunResult::SetResultInfoByForceExit(DungeonDefine::DungeonExitResultEnum result, int32_t destNo)
{
    using enum DungeonDefine::DungeonExitResultEnum;
    switch (result)
    {
    case Return: return _dungeonInfo.ResultInfo.SetResultHomeReturn();
    case Completed: return _dungeonInfo.ResultInfo.SetResultWin(destNo);
    default: return _dungeonInfo.ResultInfo.SetResultLose();
    }
}

Routine RunResult::UpdateResult() // to come: the report, and the screens
{
    _dungeonInfo.LatestResult = _dungeonInfo.ResultInfo.ResultType;
    _stateMachine.Next(State::Clean);
    co_return;
}

MstDungeonStarEnum RunResult::GetStarMissionResult() const { return {}; } // to come
Routine RunResult::UpdateQuestResultStart(
    Ref<DungeonResultData>, List<int64_t>, Ref<QuestResultDiffData>, Ref<QuestResultDiffData>, MstDungeonStarEnum)
{
    return {};
} // to come
Routine RunResult::UpdateQuestResultEnd() { return {}; } // to come
Routine RunResult::UpdateStoryTourPointResultStart(Ref<DungeonResultData>) { return {}; } // to come
Routine RunResult::UpdateGameOverStart() { return {}; } // to come
Routine RunResult::UpdateGameOverEnd() { return {}; } // to come
Routine RunResult::UpdateCamp(Ref<DungeonResultData>, int64_t) { return {}; } // to come

} // namespace App
