/*
 * Runs an escape dungeon frame by frame. Each frame of play advances the race's clock and line,
 * shows both, and compares the player's way on the map with them; once time is up or the line has
 * caught the crew, play goes to the result. The start screen, pause and a switch to the background
 * move the state machine between PlayStart, Play and Pause. The race must have begun, and the
 * player must have been spawned, before the line can be drawn.
 */
#include "dungeon/escape/DungeonSystemEscape.hpp"

#include "audio/AudioManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/escape/EscapePause.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/minimap/DungeonMiniMapView.hpp"
#include "dungeon/things/DungeonHalfwayPointObject.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSystemEscape)

void DungeonSystemEscape::Bind(SceneFields& fields)
{
    DungeonSystem::Bind(fields);
    fields.BindOptional(NAMED(_dangerAreaEffect));
}

float DungeonSystemEscape::GetPlayerWay() const
{
    const auto core = DungeonCore::Instance();
    // Where the player's map position lies along the escape, on the scale that the race compares
    // with its line. In a dungeon that is no escape it is 0.
    return core->IsDungeonEscape() ? core->GetDungeonMap()->EscapeData()->GetWay(core->GetPlayerMapPos()) : 0;
}

bool DungeonSystemEscape::IsOver() const { return _race.IsEscapeTimeOver() || _race.IsInDeadArea(GetPlayerWay()); }
// Once the race is over, touches are refused at once, even before the state machine has reached
// the result.
bool DungeonSystemEscape::IsDisableCallback() const { return DungeonSystem::IsDisableCallback() || IsOver(); }

// ---- the field

void DungeonSystemEscape::SetupDungeonStart()
{
    Hub<PlayingQuest>()->ClearExploringSaveFileName(); // nobody resumes an escape
    DungeonSystem::SetupDungeonStart();
    const auto core = DungeonCore::Instance();
    core->SetupEscapeTime(_dungeonInfo.EventId, _dungeonInfo.DungeonId);
    core->SetupEscapeInfo();
    core->SetHalfwayPoint({this, &DungeonSystemEscape::OnTouchHalfwayPoint});
    if (auto* messages = core->GetAutoMessage())
    {
        constexpr float Apart = 1.5f, Shown = 2; // seconds
        messages->SetWaitTime(Apart);
        messages->SetDispTime(Shown);
    }
    // The race gets null when the dungeon is no escape; the methods below that would read
    // EscapeData test for this first.
    _race.Begin(core->IsDungeonEscape() ? core->GetDungeonMap()->EscapeData() : nullptr);
}

bool DungeonSystemEscape::SpawnCrew()
{
    const auto core = DungeonCore::Instance();
    // The player comes first, because the line is drawn at the player's position. If the spawn
    // fails, neither buff nor line is set up.
    if (!core->SpawnPlayer(_dungeonInfo.Restart, *_dungeonInfo.PartyData, _basicRoot->PlayerRoot, true))
        return false;
    core->SetupEscapeBuff(_dungeonInfo.EventId, _dungeonInfo.DungeonId);
    // Zero seconds put the line in its place without letting any time go by.
    UpdateEscapeLine(0);
    return true;
}

void DungeonSystemEscape::OnTouchHalfwayPoint(DungeonHalfwayPointObject* point)
{
    if (!IsDisableCallback() && point && point->IsActiveAndEnabled())
        DungeonCore::Instance()->RequestConnectAnimation();
}

void DungeonSystemEscape::SetDisplay(DisplayFlag flag, bool isShown)
{
    DungeonSystem::SetDisplay(flag, isShown);
    // Showing or hiding the map alone leaves the escape messages as they are.
    if (flag != DisplayFlag::Map)
        DungeonCore::Instance()->SetDispEscapeMessage(isShown);
}

void DungeonSystemEscape::SetBattlePower() { RunParty::SetBattlePower(GetPartyEditQuestInfo()); }

Routine DungeonSystemEscape::UpdateActorModel()
{
    const auto core = DungeonCore::Instance();
    SetDisplay(DisplayFlag::All, true);
    if (const auto leader = FieldSpawning::FindLeader(*_dungeonInfo.PartyData))
    {
        // The position and rotation are read from the present actor and handed on, so the leader's
        // new model stands where the old one did.
        const Transform& place = *core->PlayerActor->GetTransform();
        core->ChangePlayerModel(*leader, core->PlayerActor, {place.Position(), place.Rotation()});
    }
    // Waits a frame at a time until the entities are set up; going on earlier would show a
    // half-built crew.
    while (!core->ActorEntityList.IsSetupFinishedAll())
        co_yield Frame();
}

void DungeonSystemEscape::SetMiniMapEnabled(bool isEnabled)
{
    if (DungeonMiniMapView* map = DungeonCore::Instance()->GetMiniMapView())
    {
        map->SetOpenButtonEnabled(isEnabled);
        map->SetHandlerEnabled(isEnabled);
        map->SetDispNavigation(isEnabled);
    }
}

// Whoever comes back is told once more that the tide is behind them.
void DungeonSystemEscape::OnBackgroundChange(bool isBehind)
{
    DungeonSystem::OnBackgroundChange(isBehind);
    const auto core = DungeonCore::Instance();
    if (!core)
        return;
    core->SetDisplayAlert(!isBehind);
    if (isBehind)
    {
        if (core->GetMiniMapView())
            core->GetMiniMapView()->CloseMap();
        SetMiniMapEnabled(false);
        // An open pause window is closed and the state goes to Play, since its own loop may not
        // run in the background. On return, Play becomes PlayStart, so the player sees the start
        // again instead of the window.
        if (_stateMachine.IsState(State::Pause) && _escapePause && _escapePause->IsShow())
        {
            _escapePause->SetDisplay(false);
            _stateMachine.Next(State::Play);
        }
        return;
    }
    // A start that was interrupted begins anew, and running play goes back to it. Other states,
    // such as a fight, are left alone.
    if (_stateMachine.IsState(State::PlayStart))
        _stateMachine.Restart();
    else if (_stateMachine.IsState(State::Play))
        _stateMachine.Next(State::PlayStart);
}

// ---- play

Routine DungeonSystemEscape::UpdatePlayStart()
{
    const auto core = DungeonCore::Instance();
    // If a map event starts, this routine ends without asking for Play.
    if (StartMapEvent())
        co_return;
    SetDisplay(DisplayFlag::UI, false);
    SetMiniMapEnabled(false);
    core->UpdateMiniMap(_dungeonInfo.SystemMode);
    // The loading screen has to be gone completely first, or it would cover the start animation
    // and its sound would come too early.
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    if (core->IsDungeonEscape())
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_Escape_Check);
        co_yield core->PlayEscapeStartAnimation();
    }
    _stateMachine.Next(State::Play);
}

Routine DungeonSystemEscape::UpdatePlay()
{
    const auto core = DungeonCore::Instance();
    // Flag and effect are reset together. If the crew is still in danger, the first frame then
    // counts as a change and starts the effect again.
    _isDanger = false;
    UIUtil::SetDisplay(_dangerAreaEffect, false);
    // A result already waiting, or a race lost during a fight, skips play and goes straight to the
    // end below.
    if (!TakeResult() && !IsOver())
    {
        PlayPlace();
        NowLoading::Instance()->Hide();
        ShowField();
        SetMiniMapEnabled(true);
        if (core->GetActionList())
            core->GetActionList()->LoadAutoMode();
        while (IsPlaying() && !IsOver())
        {
            if (core->GetUISubMode() != FieldMenus::UISubMode::Capture) // a picture is taken: time stands still
            {
                // The race moves on before the displays and entities. Whether it is lost is tested
                // after the yield, so the last frame is still drawn in full.
                UpdateRace();
                core->CheckCameraRotation();
                core->UpdateMenuDisplay();
                core->UpdateMiniMap(_dungeonInfo.SystemMode);
                core->ActorEntityList.UpdateEntity();
            }
            co_yield Frame();
        }
        // Play ended for another reason than the race, so LeavePlay() takes over and the result
        // state is not requested.
        if (!IsOver())
        {
            LeavePlay();
            co_return;
        }
    }
    SetDisplay(DisplayFlag::All, true);
    // Must follow the line above: in the other order, showing everything would bring the UI back.
    SetDisplay(DisplayFlag::UI, false);
    SetMiniMapEnabled(false);
    core->SetCaptureScreenButtonDisplay(false);
    if (IsOver())
        co_yield NowLoading::Instance()->HideAndWaitFinish();
    _stateMachine.Next(State::Result);
}

void DungeonSystemEscape::UpdateRace()
{
    const auto core = DungeonCore::Instance();
    if (!core->IsDungeonEscape())
        return;
    // The clock advances first, so that the two displays below show this frame's times and not the
    // last one's.
    _race.CalcEscapeTime(Time->DeltaTime);
    core->UpdateDispEscapeStopTime(_race.GetItemStopTime());
    core->UpdateDispEscapeTime(_race.GetPlayTime());
    PlayDangerAnimation(_race.IsDangerArea(GetPlayerWay()));
    UpdateEscapeLine(Time->DeltaTime);
}

void DungeonSystemEscape::UpdateEscapeLine(float seconds)
{
    const auto core = DungeonCore::Instance();
    if (!core->IsDungeonEscape())
        return;
    _race.UpdateEscapeLine(seconds);
    const DungeonMap* map = core->GetDungeonMap();
    const float line = _race.GetCurrentEscapeLine();
    Vector3 place = core->PlayerActor->GetTransform()->Position();
    // The line moves along one axis and the player's position fills the others. In a vertical map
    // a line at 30 is canvas point (0, 30), whose world Z is taken while X stays the player's;
    // otherwise (30, 0) gives X and Z stays.
    if (map->EscapeData()->IsVertical)
        place.Z = map->GetCanvasToWorldPos({0, line}).Z;
    else
        place.X = map->GetCanvasToWorldPos({line, 0}).X;
    core->SetEscapeAreaPos(place, _race.GetGoalLine());
}

void DungeonSystemEscape::PlayDangerAnimation(bool isDanger)
{
    // exchange() stores the new value and returns the old, so the rest runs on a change alone.
    // Without this the clip would restart every frame. Entering danger plays "Default" and then
    // queues "Loop"; leaving it plays "Out".
    if (std::exchange(_isDanger, isDanger) == isDanger)
        return;
    UIUtil::SetDisplay(_dangerAreaEffect, true);
    UIUtil::Restart(_dangerAreaEffect, isDanger ? "Default" : "Out");
    if (isDanger)
        UIUtil::PlaySafeQueued(_dangerAreaEffect, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

Routine DungeonSystemEscape::UpdatePause()
{
    const auto core = DungeonCore::Instance();
    // The window is made at the first pause and reused later. Without a template there is none,
    // and the pause ends at once by going back to Play.
    if (const auto window = core->GetEscapePause(); window && !_escapePause)
        _escapePause = Instantiate<EscapePause>(window, _basicRoot->WindowRoot);
    if (_escapePause)
        _escapePause->SetDisplay(true);
    // Whoever hides the window ends the pause; this loop just watches for it.
    while (_escapePause && _escapePause->IsShow())
        co_yield Frame();
    _stateMachine.Next(State::Play);
}

} // namespace App
