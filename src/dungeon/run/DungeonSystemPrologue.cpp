/*
 * Plays a dungeon as a guided lesson, in which the crew may walk by itself until a certain story
 * scene has been read. SetupDungeonStart hides the menus and loads the lesson, UpdatePlayStart
 * applies its changes to the figure, and UpdatePlay steers the crew frame by frame as long as
 * _isLed holds. ApplyLesson can end that on entering play, and LeadCrew keeps arrow and cursor in
 * step with it. UpdateResult deletes the run's data on the way out.
 */
#include "dungeon/run/DungeonSystemPrologue.hpp"

#include "art/actor/ScreenJoystickInput.hpp"
#include "audio/AudioManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/hud/DungeonInventoryInfo.hpp"
#include "dungeon/hud/DungeonMenuList.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "kit/tutorial/TutorialSettings.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSystemPrologue)

void DungeonSystemPrologue::SetupDungeonStart()
{
    DungeonSystem::SetupDungeonStart();
    const auto core = DungeonCore::Instance();
    core->SetupMenuList(_dungeonInfo.SystemMode, {}, {}, {});
    if (core->GetTopMenuList())
        core->GetTopMenuList()->SetDisplay(false);
    UIUtil::SetDisplay(core->GetInventoryInfo(), false);
    UIUtil::SetDisplay(core->Prefabs().PauseButton, false); // there is no way back: the story goes on from here
    core->SetupDungeonTutorialSetting(_dungeonInfo.QuestId);
    // This needs the lesson loaded in the line before; without a lesson the player steers from the
    // start.
    _isLed = core->DungeonTutorialSetting && core->DungeonTutorialSetting->IsAutoMove;
}

Routine DungeonSystemPrologue::UpdatePlayStart()
{
    const auto core = DungeonCore::Instance();
    if (const auto lesson = core->DungeonTutorialSetting)
    {
        if (_isLed)
            LeadCrew(true);
        // An id of 0 or less leaves the figure's usual idle as it is, and the same goes for the
        // run below.
        if (lesson->OverrideIdleSubId > 0)
        {
            core->PlayerActor->OverrideIdleSubId(lesson->OverrideIdleSubId);
            core->PlayerActor->SetIdleAnim();
        }
        if (lesson->OverrideRunSubId > 0)
            core->PlayerActor->OverrideRunSubId(lesson->OverrideRunSubId, lesson->OverrideRunSpdRate);
        if (lesson->HideMinimap)
            UIUtil::SetDisplay(_basicRoot->MiniMapRoot, false);
    }
    // With no co_yield or co_return this is a plain function: the changes above are made at the
    // call itself, and the caller gets the base class's routine to run.
    return DungeonSystem::UpdatePlayStart();
}

Routine DungeonSystemPrologue::UpdatePlay()
{
    const auto core = DungeonCore::Instance();
    if (TakeResult())
    {
        _stateMachine.Next(State::Result);
        co_return;
    }
    PlayPlace();
    NowLoading::Instance()->Hide();
    ShowField();
    // The lesson is applied before the loop, so a crew released here is not led for even one more
    // frame. The release is looked for on entering play, not while the loop runs.
    if (const auto lesson = core->DungeonTutorialSetting)
        ApplyLesson(*lesson);
    while (IsPlaying())
    {
        core->CheckCameraRotation();
        core->UpdateMiniMap(_dungeonInfo.SystemMode);
        core->ActorEntityList.UpdateEntity();
        if (_isLed)
        {
            // Both are set again on each pass, so whatever switches them off in between holds for
            // no longer than until the next one.
            core->PlayerActor->IgnoreInput = true;
            SetAutoMove(true, AutoMoveType::Exit);
            if (core->GetActionList())
                core->GetActionList()->SetAutoIconOnOff(true);
        }
        co_yield Frame();
    }
    LeavePlay();
}

void DungeonSystemPrologue::ApplyLesson(const TutorialDungeonSetting& lesson)
{
    const auto core = DungeonCore::Instance();
    if (lesson.IsPlayMiasmaEffect)
        core->PlayerActor->PlayMiasmaEff();
    if (lesson.IsPlayRippleEffect)
        core->PlayerActor->PlayRippleEff();
    if (lesson.IsDisableActionButton && core->GetActionList())
        core->GetActionList()->SetActionInvalidation();
    if (!_isLed || !IsReleased(lesson))
        return;
    // The flag goes first of the things to undo, as the loop in UpdatePlay would otherwise take
    // the controls away again.
    _isLed = core->PlayerActor->IgnoreInput = false;
    LeadCrew(false);
    SetAutoMove(false, AutoMoveType::Exit);
    if (core->GetActionList())
        core->GetActionList()->SetAutoIconOnOff(false);
}

bool DungeonSystemPrologue::IsReleased(const TutorialDungeonSetting& lesson) const
{
    const auto& run = Hub<PlayingQuest>()->DungeonExploring;
    // A scene id of 0 or less means that no story ends the leading, and a run without drama
    // results has read nothing yet.
    return lesson.ReleaseAutoMoveDramaSceneId > 0 && run->DramaResultUnitData
        && std::ranges::any_of(run->DramaResultUnitData->ReadDramaDatas,
            [&lesson](const auto& read) { return read->DramaSceneId == lesson.ReleaseAutoMoveDramaSceneId; });
}

// Who is led has neither an arrow nor a stick.
void DungeonSystemPrologue::LeadCrew(bool isLed)
{
    const auto core = DungeonCore::Instance();
    // The lock is lifted before the arrow is switched and set to its new state afterwards, so the
    // switch is not made under a lock left by an earlier call.
    core->PlayerActor->SetLockDisplayArrow(false);
    core->PlayerActor->SetDisplayDirectionArrow(!isLed);
    core->PlayerActor->SetLockDisplayArrow(isLed);
    if (core->GetScreenJoystickInput())
        core->GetScreenJoystickInput()->SetDisplayCursor(!isLed);
}

Routine DungeonSystemPrologue::UpdateResult()
{
    AudioManager::StopAll();
    PlayingQuest::DeleteDungeonData();
    // The result type is copied out before ResultInfo is cleared in the next line.
    _dungeonInfo.LatestResult = _dungeonInfo.ResultInfo.ResultType;
    _dungeonInfo.ResultInfo.Clear();
    _stateMachine.Next(State::Clean);
    co_return;
}

} // namespace App
