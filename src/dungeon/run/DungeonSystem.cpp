/*
 * Takes one run from its start data to its end through a state machine whose working steps are
 * coroutines. Init, InitDungeon, LotteryDungeon, LoadDungeon and LoadWait lead to Ready, where it
 * waits for Play(); PlayStart then goes to Play or straight into an opening event. The play loop
 * gives way to DungeonEvent when an interrupt event is queued, else to Result. Clean and
 * LastProcess let go of what was loaded and reach Finish, after which UnloadMap may drop the map.
 * The steps share _dungeonInfo, and Fail cuts a run short by going to Clean.
 */
#include "dungeon/run/DungeonSystem.hpp"

#include "art/actor/ScreenJoystickInput.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "audio/AudioManager.hpp"
#include "base/Log.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "engine/Clock.hpp"
#include "engine/Platform.hpp"
#include "hub/quest/AbandonQuest.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/master/audio.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSystem)

template <>
void SerializedSingletonActor<DungeonSystem>::OnAwake()
{
    Actor::OnAwake();
    // Sharing the base takes virtual inheritance, and a static_cast cannot lead down from a
    // virtual base.
    _instance = dynamic_cast<DungeonSystem*>(this); // its parts share this base
}

void DungeonSystem::Bind(SceneFields& fields) { fields.Bind(NAMED(_basicRoot)); }

void DungeonSystem::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    OnUpdate.Add({this, &DungeonSystem::UpdateOwn});
    Background::OnChange.Add({this, &DungeonSystem::OnBackgroundChange});
    const auto add = [this](State state, auto routine) { _stateMachine.Register(state, {this, routine}); };
    add(State::Init, &DungeonSystem::UpdateInit);
    add(State::InitDungeon, &DungeonSystem::UpdateInitDungeon);
    add(State::LotteryDungeon, &DungeonSystem::UpdateLotteryDungeon);
    add(State::LoadDungeon, &DungeonSystem::UpdateLoadDungeon);
    add(State::LoadWait, &DungeonSystem::UpdateLoadWait);
    add(State::PlayStart, &DungeonSystem::UpdatePlayStart);
    _stateMachine.Register(State::Play, {this, &DungeonSystem::UpdatePlay}, {this, &DungeonSystem::EnterPlay},
        {this, &DungeonSystem::ExitPlay});
    add(State::MenuOperationOut, &DungeonSystem::UpdateMenuOperationOut);
    add(State::Dialog, &DungeonSystem::UpdateDialog);
    add(State::HomeReturn, &DungeonSystem::UpdateHomeReturn);
    // The time scale is put back in the exit hook, so that no way out of the pause has to remember
    // it.
    _stateMachine.Register(
        State::Pause, {this, &DungeonSystem::UpdatePause}, {}, {this, [] { Clock::SetTimeScale(1); }});
    add(State::Result, &DungeonSystem::UpdateResult);
    add(State::Clean, &DungeonSystem::UpdateClean);
    add(State::LastProcess, &DungeonSystem::UpdateLastProcess);
    add(State::DungeonEvent, &DungeonSystem::UpdateDungeonEvent);
    add(State::AskRescueRetire, &DungeonSystem::UpdateAskRescueRetire);
    add(State::AskRescueRequest, &DungeonSystem::UpdateAskRescueRequest);
    add(State::RescueEnterRoom, &DungeonSystem::UpdateRescueEnterRoom);
    add(State::Revival, &DungeonSystem::UpdateRevival);
    // The camera stays dark while the map loads; StartOnMap turns it on.
    UIUtil::SetDisplay(_basicRoot->MainCamera, false);
}

void DungeonSystem::UpdateOwn()
{
    _stateMachine.Update();
    // Immediate events get their turn after the state's own step, whatever the state is. Interrupt
    // events wait in the other queue until play gives way to them.
    UpdateImmediateEvents();
}

void DungeonSystem::Play()
{
    // A call in any other state is dropped and not remembered, so the caller has to wait for
    // IsReady().
    if (IsReady())
        _stateMachine.Next(State::PlayStart);
}

Routine DungeonSystem::Fail(std::string reason)
{
    // The reason goes only to the log; the player gets the general error message.
    Log::Warning("dungeon", reason);
    co_yield DialogManager::OpenErrorModal(Message::GetClientError(Message::ClientErrorCode::UnknownErrorHandle));
    co_yield AbandonQuest(); // else the title offers to go on with it
    // State::Result is passed over on this way, so both results are set here. Callers must
    // co_return after yielding Fail, as the next state has been chosen by then.
    _dungeonInfo.ResultInfo.SetResultHomeReturn();
    _dungeonInfo.LatestResult = DungeonExploringResultType::HomeReturn;
    _stateMachine.Next(State::Clean);
}

// ---- from the scene to the first step

Routine DungeonSystem::UpdateInit()
{
    const auto core = DungeonCore::Instance();
    core->SetDungeonSystem(this, this);
    const auto start = DungeonManager::Instance()->StartData;
    // Later steps dereference the party and the lottery data without asking, so a start that lacks
    // either has to end here.
    if (!start || !start->IsValid() || !start->PartyData || !start->LotteryData)
    {
        co_yield Fail("nobody has said where to go");
        co_return;
    }
    _dungeonInfo = DungeonInfo(*start);
    UIUtil::SetDisplay(_basicRoot->ScreenBg, false);
    _stateMachine.Next(State::InitDungeon);
}

Routine DungeonSystem::UpdateInitDungeon()
{
    co_yield Frame();
    const auto core = DungeonCore::Instance();
    // PlayBgm can play by saved info, which must not come from before this run.
    AudioManager::ClearSavePlayInfo();
    CreateClientPartyData(_dungeonInfo.Restart);
    ClientPartyData& party = *_dungeonInfo.PartyData;
    // A resumed run takes each unit's status back from the saved run, found by user, character and
    // style. A unit that the save does not know keeps the status it has, and empty positions are
    // skipped.
    if (_dungeonInfo.Restart)
    {
        const auto quest = Hub<PlayingQuest>();
        for (const auto& [position, unit] : party.Units)
            if (unit && quest->ExistCharaStatusData(unit->UserId, unit->Chara->CharaId, unit->Style->StyleId))
                unit->Status = quest->GetCharaStatusData(unit->UserId, unit->Chara->CharaId, unit->Style->StyleId);
        SwapClientPartyData();
    }
    else
        SetCharaStatus(party, true);
    // The party is looked up at each call and not captured, so the core gets the current one even
    // after it has been replaced.
    core->OnGetClientPartyData = {this, [this] { return _dungeonInfo.PartyData; }};
    core->OnSetDisplay = {this, &DungeonSystem::SetDisplay};
    if (IsEnableSupportItem())
        core->SetSupportItem(party, !_dungeonInfo.Restart);
    core->ClearDungeonStart();
    _dungeonInfo.ClearDungeonStart();
    if (core->GetScreenJoystickInput())
        core->GetScreenJoystickInput()->SetDisplayCursor(true);
    _stateMachine.Next(State::LotteryDungeon);
}

Routine DungeonSystem::UpdateLotteryDungeon() // it has come with the start
{
    _stateMachine.Next(State::LoadDungeon);
    co_return;
}

Routine DungeonSystem::UpdateLoadDungeon()
{
    // The old map goes before the new one is loaded, so the two need not fit into memory together.
    co_yield _dungeonSceneLoader.UnloadDungeon(DungeonDefine::GetSystemScene(_dungeonInfo.SystemMode));
    AssetManager::Instance()->Clear(true, false);
    co_yield _dungeonSceneLoader.LoadDungeon(_dungeonInfo.DungeonId);
    // Fills EnemyInfo, by which UpdateLoadWait knows how many foes' places to wait for.
    FieldLottery::CreateEnemyInfo(_dungeonInfo.DungeonId, *_dungeonInfo.LotData, _dungeonInfo.EnemyInfo);
    FieldSpawning::LoadTreasureModel();
    FieldSpawning::LoadDungeonVfx();
    FieldSpawning::LoadItemObject();
    _stateMachine.Next(State::LoadWait);
}

Routine DungeonSystem::UpdateLoadWait()
{
    constexpr int patience = 30; // frames, once the map's scene is there: all that stands in it has started by then
    const auto core = DungeonCore::Instance();
    // Goes on as soon as the map has made itself known; if it is still missing after 30 frames,
    // the run fails.
    for (int i = 0; !core->GetDungeonMap() && i < patience; ++i)
        co_yield Frame();
    if (!core->GetDungeonMap())
    {
        co_yield Fail(Format("dungeon {0} has no map", {_dungeonInfo.DungeonId}));
        co_return;
    }
    core->CreateRandomEvent(*_dungeonInfo.LotData);
    // Kept as a member because SetupDungeonStart takes the models from it later and UpdateClean
    // unloads it.
    _batchLoader = MakeRef<BatchLoader>();
    core->LoadEventModel(*_batchLoader);
    core->LoadEscapeAreaModel(*_batchLoader);
    while (!_batchLoader->IsDone())
        co_yield Frame();
    co_yield ObjectPoolManager::Instance()->WaitForLoading();
    co_yield core->DownloadDramaResource();
    // Unlike a missing map, a missing place for a foe does not stop the run: after at most 30 more
    // frames the wait ends, and each foe without a place is logged.
    for (int i = 0; core->EnemySpawns.size() < _dungeonInfo.EnemyInfo.GetSymbolCount() && i < patience; ++i)
        co_yield Frame();
    for (const auto& [symbol, set] : _dungeonInfo.EnemyInfo.SymbolEnemySets)
        if (!core->EnemySpawns.contains(symbol))
            Log::Warning("dungeon", "foe ", symbol, " has no place on the map of ", _dungeonInfo.DungeonId);

    // Must come before the foes are spawned: it finds out the extra foes and the added level that
    // SpawnEnemy is given below.
    SetupDungeonStart();
    if (!SpawnCrew())
    {
        co_yield Fail("nobody can lead the crew");
        co_return;
    }
    core->SpawnEnemy(_dungeonInfo.Restart, int32_t(_appendAddEnemyLv), _basicRoot->EnemyRoot,
        _dungeonInfo.EnemyInfo.SymbolEnemySets, _appendPopEnemyList);
    SpawnOthers();
    // This wait has no limit in frames: an actor that never finishes its setup keeps the run from
    // becoming ready.
    while (!core->ActorEntityList.IsSetupFinishedAll())
        co_yield Frame();
    core->ChangePlayerFollowCamera();
    // Set only when all actors are set up, so that neither callback can start a fight or an event
    // on a half-built field.
    core->OnEncountPlayer = {this, &DungeonSystem::EncountPlayer};
    core->OnRequestEventStart = {this, &DungeonSystem::RequestEventStart};
    core->CheckCameraRotation();
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(false);
    _stateMachine.Next(State::Ready);
}

bool DungeonSystem::SpawnCrew()
{
    return DungeonCore::Instance()->SpawnPlayer(
        _dungeonInfo.Restart, *_dungeonInfo.PartyData, _basicRoot->PlayerRoot, false);
}

void DungeonSystem::SetupDungeonStart()
{
    const auto run = DungeonManager::Instance()->GetExploringData();
    // Without exploring data nothing below is set up, the action parameters included.
    if (!run)
        return;
    const auto core = DungeonCore::Instance();
    // Events left in the queues would otherwise start in this run.
    _interruptEventQueue.Clear();
    _immediateEventQueue.Clear();
    _actionParamData.Initialize();
    // The models must have been loaded by now; UpdateLoadWait has waited for the batch loader
    // before it calls this.
    core->SetupEventModel(*_batchLoader);
    core->SetupEscapeAreaModel(*_batchLoader);
    const auto taken = core->SetupTreasureInfo(
        _dungeonInfo.Restart, *run, *_dungeonInfo.LotData, {this, &DungeonSystem::OnTouchTreasure});
    // This replaces the list and the gimmicks' foes are added to it further down, so the order
    // matters: two from treasures and one from gimmicks make three, but the other way round the
    // one would be lost.
    _appendPopEnemyList = taken.PopEnemys;
    _appendAddEnemyLv = taken.AddEnemyLv;
    core->SetupSupportItemInfo(*run, {this, &DungeonSystem::OnTouchHpItem});
    std::ranges::copy(core->SetupGimmickInfo(*run), std::back_inserter(_appendPopEnemyList));
    core->SetupMiniMapInfo({.Mode = _dungeonInfo.SystemMode,
                               .QuestId = _dungeonInfo.QuestId,
                               .DungeonId = _dungeonInfo.DungeonId,
                               .EventId = _dungeonInfo.EventId,
                               .RescueLayerId = _dungeonInfo.RescueLayer,
                               .RescueFloorId = _dungeonInfo.RescueFloor},
        *run);
    core->SetupDungeonItemSpawn({.IsRestart = _dungeonInfo.Restart,
                                    .ExploringData = run,
                                    .QuestId = _dungeonInfo.QuestId,
                                    .DungeonId = _dungeonInfo.DungeonId,
                                    .RescueLayerId = _dungeonInfo.RescueLayer,
                                    .RescueFloorId = _dungeonInfo.RescueFloor,
                                    .EventId = _dungeonInfo.EventId},
        {this, &DungeonSystem::OnTouchDungeonItemObject});
    core->SetupDungeonCamera();
    core->SetupActionList(_dungeonInfo.SystemMode, {this, &DungeonSystem::OnClickActionIcon});
    // Hidden until ShowField brings it up with the rest of the field.
    core->DispActionList(false);
    core->SetupMenuList(_dungeonInfo.SystemMode, {this, &DungeonSystem::OnClickTopMenu},
        {this, &DungeonSystem::OnClickSubMenu}, {this, &DungeonSystem::OnClickTopMenuBack});
    UIUtil::AddListener(core->Prefabs().PauseButton, {this, &DungeonSystem::OnClickPause});
    core->SetupInventoryList({this, &DungeonSystem::OnClickInventoryTreasure});
    core->SetupEncountEffect();
    core->SetBlackCover(false);
    core->UpdateInventoryInfo();
}

Routine DungeonSystem::UpdatePlayStart()
{
    const auto core = DungeonCore::Instance();
    FieldLottery::CheckEventEnemy(_dungeonInfo.EnemyInfo.EventEnemySets, _appendAddEnemyLv);
    const bool isMapFirst = StartOnMap();
    core->SetEventEnemyClearLabel(_dungeonInfo.QuestId);
    // Saved whether or not an event opens the map, and before that event has run.
    Hub<PlayingQuest>()->SaveDungeonData();
    // StartOnMap has already chosen DungeonEvent; going on would replace it with Play. The loading
    // screen is not hidden on this path.
    if (isMapFirst)
        co_return;
    core->UpdateMiniMap(_dungeonInfo.SystemMode);
    UpdateContinueInfo();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    _stateMachine.Next(State::Play);
}

bool DungeonSystem::StartMapEvent()
{
    DungeonCore::Instance()->AddDungeonCheckLog(DungeonCheckLog::CheckPointTypeEnum::DungeonStart);
    // Has to come before PlayBgm, or it would silence the music just begun.
    AudioManager::StopAll();
    PlayBgm();
    return StartOnMap();
}

bool DungeonSystem::StartOnMap()
{
    const auto core = DungeonCore::Instance();
    UIUtil::SetDisplay(_basicRoot->MainCamera, true);
    core->ChangePlayerFollowCamera();
    core->CheckCameraRotation();
    SetBattlePower();
    core->CheckEnableEventArea(_dungeonInfo.Restart);
    core->SetUpAutoRunPath();
    core->ActorEntityList.UpdateEntity();
    const auto first = core->GetStartEvent(_dungeonInfo.Restart);
    // With no opening event the next state is left for the caller to choose.
    if (!first)
        return false;
    // While the event is in this queue IsPlaying() is false, so the play loop cannot run ahead of
    // it.
    _interruptEventQueue.Enqueue(first);
    _stateMachine.Next(State::DungeonEvent);
    return true;
}

// ---- play

void DungeonSystem::EnterPlay()
{
    const auto core = DungeonCore::Instance();
    // The message list may not exist, and a variant can keep its messages by overriding
    // ClearsMessages.
    if (ClearsMessages() && core->GetAutoMessage())
        core->GetAutoMessage()->Clear();
    core->SetActionListButtonEnable(true);
    core->SetCaptureScreenButtonEnable(true); // whoever thought of turning back has stayed
    core->ResumeEnemyEncountCancel();
    core->ResumeTreasureTouchCancel();
    core->ResumeSwitchTouchCancel();
    core->ResumeStairsTouchCancel();
    core->SetBackKeyAcceptable(false);
    if (core->GetMiniMapView())
        core->GetMiniMapView()->SetOpenIgnore(false);
}

void DungeonSystem::ExitPlay()
{
    const auto core = DungeonCore::Instance();
    // Undoes what EnterPlay has set for the buttons, the back key and the opening of the map. The
    // actors are paused here too, but it is ShowField that lets them go again, not EnterPlay.
    core->SetActionListButtonEnable(false);
    core->PauseActorEntity(true);
    core->SetBackKeyAcceptable(true);
    if (DungeonMiniMapView* map = core->GetMiniMapView())
    {
        map->CloseMap();
        map->SetOpenIgnore(true);
    }
}

bool DungeonSystem::TakeResult()
{
    const auto core = DungeonCore::Instance();
    // A forced exit goes before an ordinary one, and only one of them is taken. With neither, a
    // result set earlier still counts.
    if (const auto forced = core->IsNeedForceExit())
        SetResultInfoByForceExit(forced->Result, forced->DestNo);
    else if (const auto destination = core->IsNeedDungeonExit())
        SetResultInfoByDungeonExit(*destination);
    return _dungeonInfo.IsNeedResult();
}

Routine DungeonSystem::UpdatePlay()
{
    // Asked before anything is shown or heard, because play is also entered after an event, and
    // that event may have ended the run.
    if (TakeResult())
    {
        _stateMachine.Next(State::Result);
        co_return;
    }
    PlayPlace();
    ShowGainedBond();
    NowLoading::Instance()->Hide();
    co_yield FindFood();
    co_yield PlayOn();
}

Routine DungeonSystem::PlayOn()
{
    const auto core = DungeonCore::Instance();
    ShowField();
    if (core->GetActionList())
        core->GetActionList()->LoadAutoMode();
    // An event in the immediate queue does not break this loop; a queued interrupt event or a
    // result does. If one is there from the start, no frame is played and LeavePlay follows at
    // once.
    while (IsPlaying())
    {
        core->CheckCameraRotation();
        core->UpdateMenuDisplay();
        core->UpdateMiniMap(_dungeonInfo.SystemMode);
        core->ActorEntityList.UpdateEntity();
        co_yield Frame();
    }
    LeavePlay();
}

void DungeonSystem::ShowField()
{
    const auto core = DungeonCore::Instance();
    SetDisplay(DisplayFlag::All, true);
    core->DispActionList(true);
    core->PauseActorEntity(false);
    core->UpdateDungeonPartyInfo(*_dungeonInfo.PartyData, _dungeonInfo.SystemMode);
    if (core->GetActionList())
        core->GetActionList()->ReflectHoldDash();
    // Pairs with the backup in LeavePlay. The player's actor is used unasked in both, so the crew
    // must have been spawned.
    core->PlayerActor->RestoreNavMovePosition();
}

void DungeonSystem::LeavePlay()
{
    DungeonCore::Instance()->PlayerActor->BackupNavMovePosition();
    // If an event and a result come up together, the event goes first; the result stays in
    // _dungeonInfo, where TakeResult finds it when play is entered again.
    _stateMachine.Next(_interruptEventQueue.IsEmpty() ? State::Result : State::DungeonEvent);
}

void DungeonSystem::SetDisplay(DisplayFlag flag, bool isShown)
{
    // All counts as each of the others, too: with it the root, the map and the canvas are switched
    // in one call.
    const auto has = [flag](DisplayFlag one)
    { return (int32_t(flag) & (int32_t(DisplayFlag::All) | int32_t(one))) != 0; };
    if (has(DisplayFlag::All))
        UIUtil::SetDisplay(_basicRoot->DisplayRoot, isShown);
    if (has(DisplayFlag::Map))
        UIUtil::SetDisplay(DungeonCore::Instance()->GetDungeonMap(), isShown);
    if (has(DisplayFlag::UI) && _basicRoot->UICanvas)
        _basicRoot->UICanvas->SetEnabled(isShown);
}

void DungeonSystem::PlayPlace()
{
    PlayBgm();
    PlayAmb();
}

void DungeonSystem::PlayBgm()
{
    // An id of 0 means silence, so music that is still playing is stopped and not left to run on.
    if (_dungeonInfo.BgmId == 0)
        return AudioManager::StopBgmAll();
    const auto bgm = Master().Get<MstAudioBgmRecord>().Get(_dungeonInfo.BgmId);
    // Only a listed track whose cue name parses as a bundle cue goes by the saved info; an unknown
    // id or any other cue name is played by its id.
    if (const auto cue = bgm ? Parse<BgmMap::BundleCue>(bgm->CueName) : std::nullopt)
        AudioManager::PlayBundleBgmBySaveInfo(*cue);
    else
        AudioManager::PlayBgm(_dungeonInfo.BgmId);
}

void DungeonSystem::PlayAmb()
{
    if (_dungeonInfo.AmbId == 0)
        return AudioManager::StopAmbAll();
    AudioManager::PlayAmb(_dungeonInfo.AmbId);
}

// An event that has begun starts anew when the run is resumed, so what it has done so far may not count.
bool DungeonSystem::IsBetweenEvents() const
{
    using enum State;
    const State state = GetState();
    // In any other state nothing is written when the app goes behind, and the last save stands.
    return state == Play || state == MenuOperationIn || state == Dialog || state == HomeReturn || state == Pause;
}

void DungeonSystem::OnBackgroundChange(bool isBehind)
{
    const auto core = DungeonCore::Instance();
    // Coming back to the front needs nothing, and the app can go behind while there is no core.
    if (!isBehind || !core)
        return;
    if (IsBetweenEvents())
        Hub<PlayingQuest>()->SaveDungeonData(); // the device may end the app now
    // Only a walk steered by hand is stopped, since the finger may be lifted while the app is
    // behind. An automatic walk is left alone.
    if (auto* hand = core->GetPlayerController(); hand && hand->IsMove() && hand->IsManual())
    {
        hand->Stop();
        if (core->GetActionList())
            core->GetActionList()->ReflectHoldDash();
    }
    // The drag is dropped even if nobody was walking, so that no old touch steers the player
    // afterwards.
    if (core->GetScreenJoystickInput())
        core->GetScreenJoystickInput()->ForceDragClear();
}

// ---- the end

Routine DungeonSystem::UpdateClean()
{
    // The loading screen has to cover everything first, or the player would see the field come
    // apart.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    // There is no loader yet if the run failed before its models were asked for, as with a missing
    // start.
    if (_batchLoader)
        _batchLoader->Unload();
    ObjectPoolManager::Instance()->ReleaseRefAll();
    AssetManager::Instance()->Clear(true, false);
    // Comes after the releases above, because only assets that nobody holds any longer count as
    // unused.
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(false);
    // From here on UpdateInit refuses to begin until new start data has been set.
    DungeonManager::Instance()->ClearStartData();
    Hub<PlayingQuest>()->ClearExploringSaveFileName();
    AudioManager::ClearSavePlayInfo();
    _stateMachine.Next(State::LastProcess);
}

Routine DungeonSystem::UpdateLastProcess()
{
    // Has no work of its own; a variant can override this step to do something between the
    // cleaning and Finish.
    _stateMachine.Next(State::Finish);
    co_return;
}

Routine DungeonSystem::UnloadMap()
{
    // Called from outside the state machine; before Finish it does nothing, so an early call
    // leaves the map standing.
    if (IsFinished())
        co_yield _dungeonSceneLoader.UnloadDungeon(DungeonDefine::GetSystemScene(_dungeonInfo.SystemMode));
}

} // namespace App
