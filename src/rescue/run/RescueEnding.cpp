/*
 * Ends a run: reports it to the server, then shows what belongs to its ending. UpdateResult sends
 * the result first and shows nothing of it without a good answer. A win goes through ShowWon and
 * the tour points, a defeat without a call for help through the game over screen, and other
 * endings go straight to Clean. Both screens live in the scene of RescueResultSequence, which is
 * loaded before its instance is asked for and unloaded by UpdateGameOverEnd.
 */
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "hub/event/RescueEvents.hpp"
#include "kit/events/StoryTourPointResult.hpp"
#include "net/api/ResCode.hpp"
#include "rescue/result/RescueResultSequence.hpp"
#include "rescue/run/DungeonSystemRescue.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

using ResultType = DungeonExploringResultType;

Routine DungeonSystemRescue::UpdateResult()
{
    AudioManager::StopAll();
    const UserData& user = Hub()->User();
    const List<Ref<EventItemData>> eventItems = user.EventItems; // the answer replaces them, as does the next
    const List<Ref<StoryTourInfo>> storyTours = user.StoryTourInfos;
    const ResultType ending = _dungeonInfo.ResultInfo.ResultType;
    // A win has no call to settle. Otherwise the player's answer decides: yes sends the call, no
    // resets it, whether the crew fell or turned back.
    const auto mopUp = ending == ResultType::Win ? RescueMopUpTypeEnum::INVALID
        : _requestRescue                         ? RescueMopUpTypeEnum::SEND
                                                 : RescueMopUpTypeEnum::RESET;
    DungeonCore::Instance()->AddDungeonCheckLog(DungeonCheckLog::CheckPointTypeEnum::DungeonEnd);

    // The items sent are all those found on the floor, not the stock that fights have used up in
    // the meantime.
    const auto [result, code] = co_await Hub<RescueEvents>()->SendRescueResult(_dungeonInfo.EventId,
        _dungeonInfo.RescueLayer, _dungeonInfo.RescueFloor, ending, _dungeonInfo.PartyData, mopUp,
        {_holdDungeonItems.begin(), _holdDungeonItems.end()});
    // After a failure the player sees the error and the run is cleaned up; LatestResult and the
    // run's result stay as they were.
    if (!result || !IsSuccess(code))
    {
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(code));
        _stateMachine.Next(State::Clean);
        co_return;
    }
    _dungeonInfo.LatestResult = ending;
    AppPrefs::Save();
    if (ending == ResultType::Win)
    {
        // The place of the win is written in from the run before the result goes to its screen.
        result->EventId = _dungeonInfo.EventId;
        result->ClearLayerId = _dungeonInfo.RescueLayer;
        result->ClearFloorId = _dungeonInfo.RescueFloor;
        co_yield ShowWon(result);
        // The two lists are the copies from before the report, while the rewards come from the
        // answer.
        co_yield StoryTourPointResult::Show(_basicRoot->VarnelRoot,
            {.ResultMode = StoryTourPointResult::ResultMode::RescueDungeon,
                .CurrentPartyData = _dungeonInfo.PartyData,
                .EventId = _dungeonInfo.EventId,
                .RewardList = result->RewardItemModels,
                .EventItemDataList = eventItems,
                .StoryTourInfoList = storyTours});
        _dungeonInfo.ResultInfo.Clear();
    }
    else if (ending == ResultType::Lose && !_requestRescue)
    {
        co_yield UpdateGameOverStart();
        // The cover goes up before the scene is unloaded, so the change behind it isn't seen.
        DungeonCore::Instance()->SetBlackCover(true);
        co_yield UpdateGameOverEnd();
    }
    _stateMachine.Next(State::Clean);
}

Routine DungeonSystemRescue::ShowWon(Ref<RescueResultData> result)
{
    // The dungeon's scene goes before the result's scene comes, so the two aren't loaded together.
    co_yield _dungeonSceneLoader.UnloadDungeon(DungeonDefine::GetSystemScene(_dungeonInfo.SystemMode));
    co_yield RescueResultSequence::LoadScene();
    NowLoading::Instance()->Hide();
    SetDisplay(DisplayFlag::All, false);
    // Should there be no instance, the screen is skipped, but the cover and the unloading below
    // still follow.
    if (const auto screen = RescueResultSequence::Instance())
    {
        screen->StartResult(result);
        co_yield screen->WaitFinish();
    }
    DungeonCore::Instance()->SetBlackCover(true);
    co_yield UpdateGameOverEnd();
}

Routine DungeonSystemRescue::UpdateGameOverStart()
{
    co_yield RescueResultSequence::LoadScene();
    NowLoading::Instance()->Hide();
    SetDisplay(DisplayFlag::All, false);
    const auto screen = RescueResultSequence::Instance();
    if (!screen)
        co_return;
    // Set before the screen starts, so that no click comes too early. The chosen scene is kept for
    // UpdateLastProcess; without a click the default stays.
    screen->OnClickTransitionButton = {this, [this](const std::string& scene) { _returnSceneName = scene; }};
    screen->StartGameOver();
    co_yield screen->WaitFinish();
}

Routine DungeonSystemRescue::UpdateGameOverEnd()
{
    // This is no coroutine: the field is hidden at the call itself, and the caller waits only for
    // the unloading.
    HideField();
    return RescueResultSequence::UnloadScene(SystemSceneName());
}

} // namespace App
