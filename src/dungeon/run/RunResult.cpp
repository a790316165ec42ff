/*
 * Turns the end of a run into a verdict, a report to the server and the screens that follow. An
 * ending is first set in ResultInfo, then UpdateResult rates it, sends it and waits for the
 * answer. On success the stored run is deleted and the ending picks its path: a win goes through
 * result, story tour, news and camp, a loss through the game over screen, and a return home has no
 * screen here. What the answer may overwrite has to be copied beforehand, and what the stored run
 * holds has to be read before it is deleted. The screens hide the field while they are up and put
 * its root back before they unload.
 */
#include "dungeon/run/RunResult.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/dungeon/MstDungeonDropRecordExtensions.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/DungeonHooks.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/run/RunParty.hpp"
#include "dungeon/run/RunStories.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/camp/Camps.hpp"
#include "hub/dungeon/DungeonResults.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestResults.hpp"
#include "kit/events/StoryTourPointResult.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "results/QuestResultSequence.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

using DisplayFlag = IDungeonSystem::DisplayFlag;
using ResultType = DungeonExploringResultType;

namespace
{

// Nobody could read the town's Question: whoever guards the way out behind it hasn't been met.
bool LacksAnswer(const DungeonInfo& run)
{
    // Both must hold, so a quest that doesn't lead to an ending keeps its stars whatever the route
    // type is.
    return LeadsToEnding(Master().Get<MstQuestRecord>().Get(run.QuestId), run.QuestElementSubId, Master())
        && Dungeon<FieldEvents>()->GetDestinyRouteType() == MstDestinyRouteTypeFlags::Invalid;
}

} // namespace

// Only Completed uses destNo. Whatever is neither Return nor Completed counts as a loss, so a new
// enum value would be a defeat until it gets its own case.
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

// The first that applies decides.
MstDungeonStarEnum RunResult::GetStarMissionResult() const
{
    using enum MstDungeonStarEnum;
    const MasterdataAccessor& master = Master();
    // Stands first because a run that wasn't won must return None before its party or its field is
    // looked at.
    if (_dungeonInfo.ResultInfo.ResultType != ResultType::Win || LacksAnswer(_dungeonInfo)
        || !IsEnableStarMission(master.Get<MstDungeonRecord>().Get(_dungeonInfo.DungeonId), master))
        return None;
    // Under the loose condition a win is enough: three stars, even with somebody fallen or chests
    // still shut.
    if (DungeonResults::IsStarMissionLooseCondition(_dungeonInfo.WorldLayerId))
        return Star3;
    // Empty places and units without a Status don't count as fallen.
    const auto hasFallen = [](const auto& place)
    { return place.second && place.second->Status && place.second->Status->Hp < 1; };
    // Comes before the tests for two stars, since a fallen member weighs more: with one unit at 0
    // hit points the result is Star1, even if no foe and no chest was left.
    if (std::ranges::any_of(_dungeonInfo.PartyData->Units, hasFallen))
        return Star1;
    // Dereferenced without a test, so the stored run must still exist: UpdateResult asks for the
    // stars before it calls DeleteDungeonData.
    const auto& run = *Hub<PlayingQuest>()->DungeonExploring;
    const auto field = Dungeon<FieldSpawning>();
    // A hidden enemy counts as beaten unless it escaped. One that is visible, or hidden because it
    // got away, is still left.
    const auto isLeft = [](const auto& entity)
    {
        const auto* enemy = entity->GetEnemyActor();
        return enemy && (!enemy->IsHide() || enemy->IsEscape());
    };
    // A chest that is marked as excluded from the star mission may stay shut without costing a
    // star.
    const auto isShut = [](const auto& treasure)
    { return treasure && treasure->IsRemain() && !treasure->IsExcludeStarMission; };
    // One foe that ran away, one that is left or one shut chest is enough for Star2, and the
    // continues are then no longer looked at.
    if (!run.RunAwayEnemySymbolIds.empty() || std::ranges::any_of(field->ActorEntityList.Entitys(), isLeft)
        || std::ranges::any_of(field->GetDungeonMap()->GetAllTreasureObjects(), isShut))
        return Star2;
    // With nothing left behind, no continue gives Star3 and a single one gives Star2.
    return GetTotalContinueNum(run.BattleInfo.get()) < 1 ? Star3 : Star2;
}

// ---- the report

Routine RunResult::UpdateResult()
{
    // A copy, so the routine keeps following the same ending across its waits, even if ResultInfo
    // is changed meanwhile.
    const DungeonResultInfo ending = _dungeonInfo.ResultInfo;
    if (ending.ResultType == ResultType::HomeReturn)
    {
        AudioManager::StopBgmAll();
        AudioManager::StopAmbAll();
    }
    else
        AudioManager::StopAll();

    const UserData& user = Hub()->User();
    const List<Ref<EventItemData>> eventItems = user.EventItems; // the answer replaces them, as does the next
    const List<Ref<StoryTourInfo>> storyTours = user.StoryTourInfos;
    // Taken before the report is sent, to be set against a second one that is made after the
    // answer.
    const QuestResultDiffData before = Hub<QuestResults>()->CreateQuestResultDiffData(_dungeonInfo.DungeonId);
    const MstDungeonStarEnum star = GetStarMissionResult();
    // The server hears the better of this run and the earlier ones: Star1 now after an earlier
    // Star3 is sent as Star3. The result screen still gets the Star1 of this run through the
    // separate value star. The comparison relies on the enum's values rising with the stars.
    const MstDungeonStarEnum bestStar = std::max(star, before.StarMission);
    // Starts empty for each report, so that nobody from an earlier one is shown again. At most one
    // character is added, and an id of 0 or less means that there is none.
    _battleBondUpCharaIds = List<int64_t>::Empty();
    if (const int64_t charaId = Hub<Bonds>()->CalcBattleBondUp(_dungeonInfo.WorldLayerId, _dungeonInfo.QuestId,
            Hub<PlayingQuest>()->DungeonExploring->BattleChainFinishStyleIds);
        charaId > 0)
        _battleBondUpCharaIds.push_back(charaId);
    // Read while the stored run is still there. It is used much later, when UpdateCamp hands it to
    // the camp.
    const int64_t foodNum = Dungeon<RunParty>()->GetFindFoodNum();

    const auto [result, code] = co_await Hub<DungeonResults>()->SendDungeonResult(ending.ResultType,
        _dungeonInfo.QuestElementSubId, ending.ExitDestNo, _dungeonInfo.PartyData, int32_t(bestStar));
    // The state machine isn't moved on from here. The player sees the message for the code,
    // LatestResult is set to None, the start data is cleared and the game goes back to the title.
    if (!result || !IsSuccess(code)) // the run stays on this device
    {
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(code));
        _dungeonInfo.LatestResult = ResultType::None;
        DungeonManager::Instance()->ClearStartData();
        DialogHooks::ReturnToTitle();
        co_return;
    }
    // Must stay behind the test of the answer: deleted any earlier, a failed report would leave no
    // run to come back to.
    PlayingQuest::DeleteDungeonData();
    _dungeonInfo.LatestResult = ending.ResultType;
    AppPrefs::Save();
    if (ending.ResultType == ResultType::Win)
    {
        // The answer has changed the user's data by now, so this differs from the first snapshot
        // by what the run brought. StarMission is overwritten with the value that was sent.
        QuestResultDiffData after = Hub<QuestResults>()->CreateQuestResultDiffData(_dungeonInfo.DungeonId);
        after.StarMission = bestStar;
        co_yield ShowWon(result, before, after, star);
        co_yield UpdateStoryTourPointResultStart(result, eventItems, storyTours);
        co_yield ShowNews(result);
        // Comes after the other screens because it switches the field's displays and the main
        // camera for a scene of its own.
        co_yield UpdateCamp(result, foodNum);
        Dungeon<FieldMenus>()->UpdateInventoryInfo();
        _dungeonInfo.ResultInfo.Clear();
    }
    else if (ending.ResultType == ResultType::Lose)
    {
        co_yield UpdateGameOverStart();
        // The cover goes up before the result scene is unloaded, because CloseResultScene turns
        // the field's root on again.
        Dungeon<FieldViews>()->SetBlackCover(true);
        co_yield UpdateGameOverEnd();
    }
    // Reached by a win, a loss and a return home alike, but not by a report that failed.
    _stateMachine.Next(State::Clean);
}

Routine RunResult::ShowWon(Ref<DungeonResultData> dungeonResult, QuestResultDiffData before, QuestResultDiffData after,
    MstDungeonStarEnum currentStarMission)
{
    // Waits until the player has finished with the screen. The cover and the unloading must not
    // come sooner.
    co_yield UpdateQuestResultStart(dungeonResult, _battleBondUpCharaIds, before, after, currentStarMission);
    Dungeon<FieldViews>()->SetBlackCover(true);
    co_yield UpdateQuestResultEnd();
}

// Stories that can be read now, and words that were learned on a first visit.
Routine RunResult::ShowNews(Ref<DungeonResultData> dungeonResult)
{
    // The answer brings bare scene ids, while the notice takes an UnlockDramaResult, so the ids
    // are wrapped in a new one.
    const auto unlocked = MakeRef<StoryProgress::UnlockDramaResult>();
    std::ranges::copy(dungeonResult->NewUnlockDramaSceneIds, std::back_inserter(unlocked->UnlockDramaSceneIds));
    co_yield Hub<StoryProgress>()->NoticeDramaResultInfo(unlocked);
    // Read after the answer, when this win is already counted: a ClearCnt of 1 is therefore the
    // first clear, and 2 is a repeat.
    const auto quest = GetQuestData(&Hub()->User(), _dungeonInfo.QuestId);
    if (RunStories::CheckShowKeywordList(quest && quest->ClearCnt == 1, dungeonResult->Camp.get(),
            _dungeonInfo.DungeonId, _dungeonInfo.WorldLayerId))
        co_yield Dungeon<RunStories>()->UpdateShowKeyword();
}

// ---- the screens

Routine RunResult::UpdateQuestResultStart(Ref<DungeonResultData> dungeonResult, List<int64_t> battleBondupCharaIds,
    QuestResultDiffData beforeDiffData, QuestResultDiffData afterDiffData, MstDungeonStarEnum currentStarMission)
{
    // The dungeon's own scene goes before the result scene is loaded. The game over screen does
    // without this step.
    co_yield _dungeonSceneLoader.UnloadDungeon(DungeonDefine::GetSystemScene(_dungeonInfo.SystemMode));
    co_yield QuestResultSequence::LoadScene();
    NowLoading::Instance()->Hide();
    Dungeon<FieldRun>()->SetDisplay(DisplayFlag::All, false);
    UIUtil::SetDisplay(_basicRoot->PlayerRoot, false);
    UIUtil::SetDisplay(_basicRoot->EnemyRoot, false);
    // Without a screen there is nothing to wait for. The caller still goes on to the cover and the
    // unloading.
    const auto screen = QuestResultSequence::Instance();
    if (!screen)
        co_return;
    const auto result = MakeRef<QuestResultData>();
    result->QuestId = _dungeonInfo.QuestId;
    result->WorldLayerId = _dungeonInfo.WorldLayerId;
    // Empty places, units without a style and ids that aren't positive are left out, so the list
    // can be shorter than the party.
    for (const auto& [position, unit] : _dungeonInfo.PartyData->Units)
        if (unit && unit->Style && unit->Style->StyleId > 0)
            result->UsedStyleIds.push_back(unit->Style->StyleId);
    result->BattleBondupCharaIds = battleBondupCharaIds;
    result->WorldLayerTotalBondPoint = Hub<Bonds>()->GetTotalBondPoint(_dungeonInfo.WorldLayerId);
    // A dungeon is a single element of its quest, hence a list of one.
    result->ElementResults = {{QuestElementResultDungeonData{.DungeonId = _dungeonInfo.DungeonId,
        .DungeonResult = dungeonResult,
        .BeforeDiffData = beforeDiffData,
        .AfterDiffData = afterDiffData,
        .CurrentStarMission = currentStarMission}}};
    screen->StartResult({result});
    co_yield screen->WaitFinish();
}

Routine RunResult::CloseResultScene()
{
    // The field's root is back before the result scene is unloaded.
    HideField();
    co_yield QuestResultSequence::UnloadScene(SystemSceneName());
}

void RunResult::HideField()
{
    const auto field = Dungeon<FieldRun>();
    // The order matters: All has to come first, as it would switch the map and the UI on again.
    field->SetDisplay(DisplayFlag::All, true);
    field->SetDisplay(DisplayFlag::Map, false);
    field->SetDisplay(DisplayFlag::UI, false);
}

// This and the next do the same, but each is virtual, so a derived run can change the end of one
// screen and leave the other.
Routine RunResult::UpdateQuestResultEnd() { return CloseResultScene(); }
Routine RunResult::UpdateGameOverEnd() { return CloseResultScene(); }

Routine RunResult::UpdateStoryTourPointResultStart(Ref<DungeonResultData> dungeonResult,
    List<Ref<EventItemData>> eventItemDataList, List<Ref<StoryTourInfo>> storyTourInfoList)
{
    using ResultMode = StoryTourPointResult::ResultMode;
    // Escape has its own mode, and any other system mode is shown as the main story. The two lists
    // are the copies made before the report, so the screen gets the state from before the points
    // were added.
    return StoryTourPointResult::Show(_basicRoot->VarnelRoot,
        {.ResultMode = _dungeonInfo.SystemMode == DungeonDefine::SystemMode::Escape ? ResultMode::EscapeDungeon
                                                                                    : ResultMode::MainStoryDungeon,
            .CurrentPartyData = _dungeonInfo.PartyData,
            .EventId = _dungeonInfo.EventId,
            .WorldLayerId = _dungeonInfo.WorldLayerId,
            .RewardList = dungeonResult->StoryTourPoints,
            .EventItemDataList = std::move(eventItemDataList),
            .StoryTourInfoList = std::move(storyTourInfoList)});
}

Routine RunResult::UpdateGameOverStart()
{
    co_yield QuestResultSequence::LoadScene();
    NowLoading::Instance()->Hide();
    Dungeon<FieldRun>()->SetDisplay(DisplayFlag::All, false);
    const auto screen = QuestResultSequence::Instance();
    if (!screen)
        co_return;
    // The reference is used up before the wait below, so a later battle can't change what is
    // shown.
    const auto& battle = Dungeon<FieldFoes>()->BattleResultInfo;
    // The test of the id also guards the lookup further down: without an event battle no record is
    // searched for.
    const bool isLost = battle.EventBattleId > 0 && battle.ResultType == DungeonBattleResultType::Lose;
    const auto result = MakeRef<QuestResultData>();
    result->QuestId = _dungeonInfo.QuestId;
    result->WorldLayerId = _dungeonInfo.WorldLayerId;
    result->GameOver = true;
    result->IsDestinyBattle = isLost
        && IsBattleTypeDestiny(
            GetRecord(Master().Get<MstDungeonEventBattleRecord>(), battle.EventBattleId, _dungeonInfo.DungeonId).get());
    result->IsLvMaxKeywordComplete = Hub<Belongings>()->AreDestinyWordsWhole(_dungeonInfo.WorldLayerId);
    // Set before the screen starts, so the button has its action from the first moment.
    screen->OnClickTransitionButton = _dungeonInfo.OnClickTransitionScene;
    screen->StartGameOver({result});
    co_yield screen->WaitFinish();
}

Routine RunResult::UpdateCamp(Ref<DungeonResultData> dungeonResult, int64_t findFoodNum)
{
    // Without a valid camp, or when the camp's dungeon has no master record, the run ends without
    // one and no display is touched.
    if (!IsValidCamp(dungeonResult.get()) || !Master().Get<MstDungeonRecord>().Get(dungeonResult->Camp->DungeonId))
        co_return;
    // The loading screen has to be fully up first, as it hides the switching of field, cover and
    // camera below.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    Dungeon<FieldRun>()->SetDisplay(DisplayFlag::All, false);
    Dungeon<FieldViews>()->SetBlackCover(false);
    _basicRoot->MainCamera->SetEnabled(false); // the camp has one
    co_yield DungeonHooks::PlayCamp(
        Hub<Camps>()->CreateCampSetting(dungeonResult->Camp, dungeonResult->TotalUnlockDramaSceneIds, findFoodNum),
        SystemSceneName());
    _basicRoot->MainCamera->SetEnabled(true);
    // Brings back the state that ShowWon left: the root on, map and UI off, and the black cover
    // over it.
    HideField();
    Dungeon<FieldViews>()->SetBlackCover(true);
}

} // namespace App
