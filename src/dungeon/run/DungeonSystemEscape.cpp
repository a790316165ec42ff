/*
 * Runs a dungeon against a clock while a line closes in along one axis of the map.
 * SetupDungeonStart places the line, UpdatePlayStart brings up the field with its opening
 * animation, and during play UpdateEscape adds frame time to _playTime, which decides when the
 * line sets off. The step index, the line's position and the moving flag belong together: the
 * index goes up when a movement has ended, and both the line's speed and its resting place are
 * worked out from it.
 */
#include "dungeon/run/DungeonSystemEscape.hpp"

#include "audio/AudioManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonHalfwayPointObject.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSystemEscape)

void DungeonSystemEscape::OnAwake()
{
    DungeonSystem::OnAwake();
    // UpdateEscape hangs on OnUpdate, apart from the state routines, so it has to test for itself
    // whether play is on.
    OnUpdate.Add({this, &DungeonSystemEscape::UpdateEscape});
}

void DungeonSystemEscape::SetupDungeonStart()
{
    DungeonSystem::SetupDungeonStart();
    const auto core = DungeonCore::Instance();
    core->SetupEscapeTime(_dungeonInfo.EventId, _dungeonInfo.DungeonId);
    core->SetupEscapeInfo();
    core->SetHalfwayPoint({this, &DungeonSystemEscape::OnTouchHalfwayPoint});
    // The clock still stands at 0 here, so a first step that starts later leaves the line at
    // startLine.
    UpdateEscapeLine();
}

Routine DungeonSystemEscape::UpdatePlayStart()
{
    const auto core = DungeonCore::Instance();
    core->SetupEscapeBuff(_dungeonInfo.EventId, _dungeonInfo.DungeonId);
    UIUtil::SetDisplay(_basicRoot->MainCamera, true);
    core->ChangePlayerFollowCamera();
    core->CheckCameraRotation();
    SetBattlePower();
    core->CheckEnableEventArea(_dungeonInfo.Restart);
    core->SetUpAutoRunPath();
    core->ActorEntityList.UpdateEntity();
    // An opening event takes over: it is queued before the state changes, and the start cue and
    // animation below are skipped.
    if (const auto& first = core->GetDungeonMap()->StartEvent())
    {
        _interruptEventQueue.Enqueue(first);
        _stateMachine.Next(State::DungeonEvent);
        co_return;
    }
    SetDisplay(DisplayFlag::UI, false);
    core->UpdateMiniMap(_dungeonInfo.SystemMode);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    AudioManager::PlaySe(SeMap::BundleCue::Se_Escape_Check);
    co_yield core->PlayEscapeStartAnimation();
    _stateMachine.Next(State::Play);
}

Routine DungeonSystemEscape::UpdateResult()
{
    AudioManager::StopAll();
    _dungeonInfo.LatestResult = _dungeonInfo.ResultInfo.ResultType;
    _stateMachine.Next(State::Clean);
    co_return;
}

void DungeonSystemEscape::UpdateEscape()
{
    const auto core = DungeonCore::Instance();
    if (!IsPlay() || !core->IsDungeonEscape())
        return;
    _playTime += Time->DeltaTime;
    core->UpdateDispEscapeTime(_playTime);
    const bool isMoving = IsEscapeLineMove();
    // The exchange stores the new flag and hands back the old one, so the index goes up once, on
    // the first frame after a movement. It must do so before UpdateEscapeLine, or the line would
    // fall back to the goal before the one just reached.
    if (std::exchange(_isLineMoving, isMoving) && !isMoving)
        ++_currentTimeSettingIndex;
    UpdateEscapeLine();
}

void DungeonSystemEscape::OnTouchHalfwayPoint(DungeonHalfwayPointObject* point)
{
    if (!IsDisableCallback() && point && point->IsActiveAndEnabled())
        DungeonCore::Instance()->RequestConnectAnimation();
}

// ---- the line: it waits at each goal until the next step's time

bool DungeonSystemEscape::IsEscapeLineMove() const
{
    const auto& steps = DungeonCore::Instance()->GetDungeonMap()->EscapeData()->lineDataList;
    // The size is tested first because the index equals the number of steps once the last one is
    // done.
    return _currentTimeSettingIndex < steps.size() && _playTime >= float(steps[_currentTimeSettingIndex].startTime)
        && _currentEscapeLine < float(steps[_currentTimeSettingIndex].goalLine);
}

float DungeonSystemEscape::PreviousGoal() const
{
    const auto* escape = DungeonCore::Instance()->GetDungeonMap()->EscapeData();
    return float(_currentTimeSettingIndex == 0 ? escape->startLine
                                               : escape->lineDataList[_currentTimeSettingIndex - 1].goalLine);
}

void DungeonSystemEscape::UpdateEscapeLine()
{
    const auto core = DungeonCore::Instance();
    if (!core->IsDungeonEscape())
        return;
    const DungeonMap* map = core->GetDungeonMap();
    const auto& steps = map->EscapeData()->lineDataList;
    const bool isLast = _currentTimeSettingIndex >= steps.size();
    if (IsEscapeLineMove())
    {
        const auto& step = steps[_currentTimeSettingIndex];
        // The way between two goals is spread over moveTime: from 10 to 30 in 5 seconds makes 4
        // cells a second, so a frame of 0.5 seconds adds 2.
        _currentEscapeLine += Time->DeltaTime * (float(step.goalLine) - PreviousGoal()) / float(step.moveTime);
    }
    else
        _currentEscapeLine = PreviousGoal();
    if (!core->PlayerActor)
        return;
    // Only one axis is overwritten below; on the other the area keeps the player's own position
    // and so goes along with the crew.
    Vector3 place = core->PlayerActor->GetTransform()->Position();
    if (map->EscapeData()->isVertical)
        place.Z = map->GetCanvasToWorldPos({0, _currentEscapeLine}).Z;
    else
        place.X = map->GetCanvasToWorldPos({_currentEscapeLine, 0}).X;
    core->SetEscapeAreaPos(place, isLast ? 0 : steps[_currentTimeSettingIndex].goalLine);
}

} // namespace App
