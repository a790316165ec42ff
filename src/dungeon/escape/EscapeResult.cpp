/*
 * Ends an escape: settles the outcome, reports it to the server and shows the result or game over
 * screen. UpdateResult leads through this and keeps the event's state from before the report, so
 * that the screens can compare old and new. Both screens share the same opening and closing of the
 * result scene. The scene to return to is held in _returnScene, which the game over screen may
 * change and UpdateLastProcess finally uses.
 */
#include "audio/AudioManager.hpp"
#include "battle/hud/escape/DungeonEscapeInfo.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/escape/DungeonSystemEscape.hpp"
#include "escape/EscapeResultSequence.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "net/api/ResCode.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

using ResultType = DungeonExploringResultType;

Routine DungeonSystemEscape::UpdateResult()
{
    const auto core = DungeonCore::Instance();
    if (IsOver())
    {
        // Set before the result type is read below, so that the report and the choice of screen
        // both see a loss.
        _dungeonInfo.ResultInfo.SetResultLose();
        co_yield core->PlayEscapeEndAnimation();
    }
    AudioManager::StopAll();
    const auto events = Hub<EscapeEvents>();
    const int64_t eventId = _dungeonInfo.EventId, dungeonId = _dungeonInfo.DungeonId;
    const ResultType type = _dungeonInfo.ResultInfo.ResultType;
    EscapeResultStartData startData{.PreEscapeInfo = events->GetEscapeInfo(eventId), // the answer replaces them
        .PreEscapeData = events->GetEscapeData(eventId, dungeonId),
        .PreEventItemNum = events->GetEscapeEventItemNum(eventId)};
    // Taken before the report for the same reason as the start data: the story tour result needs
    // the lists as they were.
    const List<Ref<EventItemData>> eventItems = Hub()->User().EventItems;
    const List<Ref<StoryTourInfo>> storyTours = Hub()->User().StoryTourInfos;
    if (type == ResultType::Win)
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_DungeonResult);
    core->AddDungeonCheckLog(DungeonCheckLog::CheckPointTypeEnum::DungeonEnd);

    const auto [result, code] =
        co_await events->SendEscapeDungeonResult(eventId, type, _race.GetPlayTime(), _dungeonInfo.PartyData);
    // Done whether or not the report succeeded, so the saved run is gone on the error path too.
    PlayingQuest::DeleteDungeonData();
    if (!result || !IsSuccess(code))
    {
        // A failed report ends in the title screen. The routine leaves before the switch to Clean,
        // and neither result screen is shown.
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(code));
        _dungeonInfo.LatestResult = ResultType::None;
        DungeonManager::Instance()->ClearStartData();
        DialogHooks::ReturnToTitle();
        co_return;
    }
    _dungeonInfo.LatestResult = type;
    AppPrefs::Save();
    // Results other than a win or a loss show no screen and go straight on to Clean.
    if (type == ResultType::Win)
    {
        EscapeElementResultData element;
        element.CreateDungeonData(dungeonId, result);
        *startData.Result = {.DungeonResultData = result->DungeonResultData,
            .EventId = eventId,
            .DungeonId = dungeonId,
            .ClearTime = _race.GetPlayTime(),
            .ElementResults = {element},
            .ActivityData = result->ActivityData};
        co_yield ShowWon(startData);
        co_yield UpdateStoryTourPointResultStart(result->DungeonResultData, eventItems, storyTours);
        // Cleared only after both win screens are through.
        _dungeonInfo.ResultInfo.Clear();
    }
    else if (type == ResultType::Lose)
        co_yield ShowGameOver();
    _stateMachine.Next(State::Clean);
}

// ---- the screens

Routine DungeonSystemEscape::ShowWon(EscapeResultStartData startData)
{
    co_yield OpenResultScene();
    // Without a screen instance there is nothing to wait for, but the scene is still closed again.
    if (const auto screen = EscapeResultSequence::Instance())
    {
        screen->StartResult(startData);
        co_yield screen->WaitFinish();
    }
    co_yield CloseResultScene();
}

// Works like ShowWon, but lets the player choose where to go next.
Routine DungeonSystemEscape::ShowGameOver()
{
    co_yield OpenResultScene();
    if (const auto screen = EscapeResultSequence::Instance())
    {
        // Hooked up before the screen starts, so no tap is missed. A name that is no static scene
        // leaves the return scene unchanged.
        screen->OnClickTransitionButton = {this, [this](const std::string& scene)
            { _returnScene = Parse<SceneDefine::StaticScene>(scene).value_or(_returnScene); }};
        screen->StartGameOver();
        co_yield screen->WaitFinish();
    }
    co_yield CloseResultScene();
}

Routine DungeonSystemEscape::OpenResultScene()
{
    // The loading screen stays until the scene is there; only then are the dungeon's own displays
    // hidden.
    co_yield EscapeResultSequence::LoadScene();
    NowLoading::Instance()->Hide();
    SetDisplay(DisplayFlag::All, false);
    UIUtil::SetDisplay(DungeonCore::Instance()->EventPrefabs().EscapeInfo, false);
}

Routine DungeonSystemEscape::CloseResultScene()
{
    // The cover goes up first, so the dungeon doesn't show through while the scene is unloaded.
    DungeonCore::Instance()->SetBlackCover(true);
    co_yield EscapeResultSequence::UnloadScene(SystemSceneName());
}

Routine DungeonSystemEscape::UpdateLastProcess()
{
    // The state is moved on before the scene change is asked for.
    _stateMachine.Next(State::Finish);
    Screen::GoTo(_returnScene);
    co_return;
}

} // namespace App
