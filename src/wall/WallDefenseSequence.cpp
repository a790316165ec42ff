/*
 * Runs the wall defense screen as a state machine whose states are coroutines. Init leads to
 * GetInfo, which brings the server's news into the model, then to Notify, which plays what is
 * pending and picks the next state, mostly MainSelect or TargetList. There a tap only sets a
 * field, the mode or _targetId, and the waiting coroutine looks at it each frame. A reload of the
 * whole list goes through GetInfo again, and every way out goes through LeaveFor and
 * TranslateScene.
 */
#include "wall/WallDefenseSequence.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "assets/download/DownloadHooks.hpp"
#include "audio/AudioManager.hpp"
#include "core/define/LayerDefine.hpp"
#include "core/Message.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/rules/event/WalldefenseResCode.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "drama/player/DramaManager.hpp"
#include "events/EventCmnFooter.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "kit/coast/WorldMapBanner.hpp"
#include "kit/events/EventTopPeriod.hpp"
#include "kit/events/WallDefenseSpiritBuff.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "net/api/ResCode.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/mission.hpp"
#include "records/user/user_data.hpp"
#include "shop/ShopManager.hpp"
#include "storage/AppPrefs.hpp"
#include "wall/fight/WallDefenseTargetList.hpp"
#include "wall/fight/WallDefenseWaveInfo.hpp"
#include "wall/WallDefenseFieldSetting.hpp"
#include "wall/WallDefenseHeader.hpp"
#include "wall/WallDefenseMainSelect.hpp"
#include "wall/WallDefenseParty.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WallDefenseSequence)

using StaticScene = SceneDefine::StaticScene;

void WallDefenseSequence::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_root, _uiOverlayCanvas, _uiMainOverlayObjects, _uiSubOverlayObjects, _cutInRoot, _waveEndCutInRoot,
            _nullResultRanking, _questDetailRoot, _nullTargetList, _nullWindowMainOverlay, _nullWindowSubOverlay));
    fields.Bind(NAMED(_nullHeader, _badgeRewardLog, _badgeMission, _fieldTouch, _buttonBack, _buttonCutInSkip,
        _frontTapArea, _wallDefenseHeader, _wallDefenseMainSelect, _wallDefenseWaveInfo));
    fields.Bind(NAMED(
        _wallDefenseParty, _eventCmnFooter, _eventPeriod, _storyEventBanner, _commonMenu, _charaActor, _enemyActor));
}

void WallDefenseSequence::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &WallDefenseSequence::UpdateInit});
    _stateMachine.Register(State::GetInfo, {this, &WallDefenseSequence::UpdateGetInfo});
    _stateMachine.Register(State::OpeningDrama, {this, &WallDefenseSequence::UpdateOpeningDrama});
    _stateMachine.Register(State::Notify, {this, &WallDefenseSequence::UpdateNotify});
    // The two extra callbacks run on entering and on leaving, so the buttons and the footer are
    // hidden whichever way the state ends.
    _stateMachine.Register(State::MainSelect, {this, &WallDefenseSequence::UpdateMainSelect},
        {this, [this] { ShowMainSelect(true); }}, {this, [this] { ShowMainSelect(false); }});
    _stateMachine.Register(State::TargetList, {this, &WallDefenseSequence::UpdateTargetList},
        {this, &WallDefenseSequence::EnterTargetList});
    _stateMachine.Register(State::Reload, {this, &WallDefenseSequence::UpdateReload});
    _stateMachine.Register(State::ReloadAll, {this, &WallDefenseSequence::UpdateReloadAll});
    _stateMachine.Register(State::QuestDetail, {this, &WallDefenseSequence::UpdateQuestDetail});
    _stateMachine.Register(State::ConfirmDialog, {this, &WallDefenseSequence::UpdateConfirmDialog});
    _stateMachine.Register(State::Battle, {this, &WallDefenseSequence::UpdateBattle});
    _stateMachine.Register(State::RequestFriend, {this, &WallDefenseSequence::UpdateRequestFriend});
    _stateMachine.Register(State::RewardLogDialog, {this, &WallDefenseSequence::UpdateRewardLogDialog});
    _stateMachine.Register(State::ShowRanking, {this, &WallDefenseSequence::UpdateShowRanking});
    _stateMachine.Register(State::HowToPlay, {this, &WallDefenseSequence::UpdateHowToPlay});
    _stateMachine.Register(State::PartyEdit, {this, &WallDefenseSequence::UpdatePartyEdit});
    _stateMachine.Register(State::ApRecover, {this, &WallDefenseSequence::UpdateApRecover});
    _stateMachine.Register(State::EliminationReport, {this, &WallDefenseSequence::UpdateEliminationReport});
    _stateMachine.Register(State::TranslateScene, {this, &WallDefenseSequence::UpdateTranslateScene});
    _stateMachine.Register(State::WaveStart, {this, &WallDefenseSequence::UpdateWaveStart});
    _stateMachine.Register(State::WaveEnd, {this, &WallDefenseSequence::UpdateWaveEnd});
    _stateMachine.Register(State::EventEnd, {this, &WallDefenseSequence::UpdateEventEnd});
    // Worked out anew at each change of state: the back key works while browsing and while a
    // friend is being asked, and is dead during requests, cut-ins and scene changes.
    _stateMachine.OnChangedState = {
        this, [this](State state) { _backKey.SetAcceptable(IsBrowsing(state) || state == State::RequestFriend); }};
}

void WallDefenseSequence::WhenEnabled()
{
    // The key is claimed at once but stays dead until OnChangedState allows it.
    _backKey.SetAcceptable(false);
    _backKey.Push(this, {this, &WallDefenseSequence::OnClickBack});
}

void WallDefenseSequence::Initialize()
{
    UIUtil::AddListener(_buttonBack, {this, &WallDefenseSequence::OnClickBack});
    UIUtil::AddListener(_buttonCutInSkip, {this, &WallDefenseSequence::OnClickCutInSkip});
    UIUtil::AddListener(_frontTapArea, {this, &WallDefenseSequence::OnClickFrontTapArea});
    _fieldTouch->SetLayerMask(LayerDefine::EntityMask);
    _fieldTouch->OnClickHit = {this, &WallDefenseSequence::OnTapField};
    const auto& storm = Model()->WdRecord();
    // Without a storm there is nothing to set up. The return matters: State::Init further down
    // would otherwise be asked for on top of the way home.
    if (!storm)
        return LeaveFor(StaticScene::Home);

    // Only a flag is raised here; no state changes from inside the callback.
    _wallDefenseWaveInfo->RequestCheckWaveInfo = {this, [this] { _isRequestWaveCheck = true; }};
    _wallDefenseHeader->Initialize(storm->Title);
    _wallDefenseHeader->StaminaRefillAction = {this, &WallDefenseSequence::OnClickStaminaRefill};
    _eventPeriod->Setup({.EndTime = storm->End});
    SetupStoryEventBanner();
    _wallDefenseParty->Initialize();
    _wallDefenseParty->OnTapItem = {this, &WallDefenseSequence::OnClickParty};
    _commonMenu->Initialize({.OpenCommonMenu = {this, &WallDefenseSequence::OpenCommonMenu},
        .CloseCommonMenu = {this, &WallDefenseSequence::CloseCommonMenu},
        .OnTranslation = {this, &WallDefenseSequence::OnTranslation}});
    // The machine hides the main select only on leaving that state, so before the first state it
    // has to be done by hand.
    ShowMainSelect(false);
    _stateMachine.Next(State::Init);
}

void WallDefenseSequence::RequestGetInfo()
{
    const auto wave = _wallDefenseWaveInfo->GetCurrentSchedule();
    // The last second still belongs to the wave: with an end at 12:00:00 the news is fetched from
    // 12:00:01 on. No current schedule counts as a change too.
    const bool isSame = wave && TimeUtil::ServerTime() <= wave->End;
    // Only the two waiting states may be cut short. In the others a request, a dialog or a cut-in
    // may be under way, and _isDisabledTransition holds this back as it does OnTranslation.
    if (!isSame && !_isDisabledTransition
        && (_stateMachine.IsState(State::MainSelect) || _stateMachine.IsState(State::TargetList)))
        _stateMachine.Next(State::GetInfo);
}

// ---- the way in

Routine WallDefenseSequence::UpdateInit()
{
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_WallDefense_TOP);
    co_yield Model()->LoadOffsetData();
    UIUtil::SetDisplay(_frontTapArea, false);
    _stateMachine.Next(State::GetInfo);
}

Routine WallDefenseSequence::UpdateGetInfo()
{
    const auto model = Model();
    const int64_t eventId = model->GetEventId();
    // Looked at before anything is sent, so a storm that is already over costs no request and goes
    // straight to its closing message.
    if (IsEventOver())
    {
        _stateMachine.Next(State::EventEnd);
        co_return;
    }
    if (Hub<EventWindows>()->IsEventNeedRelogin(MstEventTypeEnum::WallDefense, eventId))
    {
        co_yield DialogManager::OpenNotice(
            Message::Get(MstMessageTypeEnum::TitleDownload), Message::Get(MstMessageTypeEnum::MsgBundleListUpdate));
        DownloadHooks::ReturnToTitleAndLogin();
        // No next state is chosen, as the title screen takes over from here.
        co_return;
    }
    _eventItemDataList = Hub()->User().EventItems;
    _storyTourInfoList = Hub()->User().StoryTourInfos;
    const auto news = co_await Hub<WallDefenses>()->SendWalldefenseGetInfo(eventId, false);
    co_yield CheckInfo(news.ResCode);
    model->HelpNotifications = news.HelpNotifications;
    model->AddItemList = news.AddItemList;
    model->WallDefenseTargetDatas = news.TargetDatas;
    model->SetWaveId(news.WaveNum);
    const auto friends = co_await Hub<ShopAndFriends>()->SendGetFriendList();
    co_yield CheckAnswer(CodeOf(friends));

    _invasionCutin = true;
    // Below 0 means that no target is chosen; UpdateTargetList waits for as long as it is.
    _targetId = -1;
    _wallDefenseWaveInfo->UpdateGauge();
    PrepareGaugeUpEffect();
    _wallDefenseParty->Initialize();
    ShowBadges();
    // Must come before OpeningDrama, which takes the camera from the field's setting, and that is
    // known to the model only once the field has started.
    co_yield LoadField();
    const int64_t story = model->WdRecord()->FirstDramaScene;
    const auto read = Hub<StoryProgress>()->GetReadDramaSceneIds();
    // The opening plays only if there is one and it is unread: scene 0 goes to Notify, scene 51
    // goes to OpeningDrama, and 51 among the read ones goes to Notify again.
    _stateMachine.Next(story == 0 || std::ranges::count(read, story) > 0 ? State::Notify : State::OpeningDrama);
}

void WallDefenseSequence::ShowBadges()
{
    UIUtil::SetDisplay(_badgeRewardLog, WallDefenses::GetUpdateWdRewardLog());
    // One mission with its reward still waiting is enough for the badge.
    UIUtil::SetDisplay(_badgeMission,
        std::ranges::any_of(Hub()->User().WalldefenseMissions,
            [](const auto& mission) { return mission->State == MissionState::BEFORE_REWARD; }));
}

Routine WallDefenseSequence::UpdateOpeningDrama()
{
    const auto model = Model();
    const auto setting = Hub<DramaSettings>()->CreateDramaSetting(0, {}, model->WdRecord()->FirstDramaScene);
    if (setting)
    {
        const auto result = co_await DramaManager::Instance()->PlayToEnd(setting,
            {.ShowScreen = {this, &WallDefenseSequence::ShowAll},
                .CaptureCamera = model->WallDefenseFieldSetting->Camera()});
        // Started again whatever the result, since a drama may have brought its own music.
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_WallDefense_TOP);
        // Without a result nothing is sent, so the scene isn't reported as read.
        if (result)
            co_yield CheckAnswer(CodeOf(co_await Hub<StoryProgress>()->SendReadDrama(result, false)));
    }
    _stateMachine.Next(State::Notify);
}

Routine WallDefenseSequence::UpdateNotify()
{
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield TutorialManager::Instance()->ShowImage(MstTutorialTypeEnum::WallDefenseChangeRule);
    co_yield WaitForHelpNotifications(_cutInRoot, _nullWindowSubOverlay);
    // The exchange clears the flag as it reads it, so the next pass through Notify doesn't show
    // the ranking again.
    if (std::exchange(_isShowResultRanking, false))
        co_yield WaitForResultRanking();
    co_yield WaitForGaugeUpEffect();
    // The order decides which goes first: a new wave, the end of the last one, the way home, then
    // browsing. A flag is cleared only where its turn comes: with _isWaveEnd and _isToHome both
    // set, WaveEnd is next and _isToHome waits for a later pass. Only a new wave drops both.
    if (Model()->IsArrivedWave() && !IsAnnounced())
    {
        _isWaveEnd = _isToHome = false; // what became of the last one doesn't matter any more
        _stateMachine.Next(State::WaveStart);
    }
    else if (std::exchange(_isWaveEnd, false))
        _stateMachine.Next(State::WaveEnd);
    else if (std::exchange(_isToHome, false))
        LeaveFor(StaticScene::Home);
    else
        _stateMachine.Next(std::exchange(_isSkipMainSelect, false) ? State::TargetList : State::MainSelect);
}

// ---- browsing

bool WallDefenseSequence::IsBrowsing(State state)
{
    // The common menu opens only in these states, and the back key works in them.
    return state == State::MainSelect || state == State::TargetList || state == State::QuestDetail;
}

void WallDefenseSequence::ShowMainSelect(bool isShown)
{
    // Done on showing and on hiding alike. A mode left over from the last visit would end the loop
    // in UpdateMainSelect at once.
    _wallDefenseMainSelect->Reset();
    UIUtil::SetDisplay(_wallDefenseMainSelect, isShown);
    if (isShown)
        SetupFooter(); // much may have changed
    UIUtil::SetDisplay(_eventCmnFooter, isShown);
    UIUtil::SetDisplay(_storyEventBanner, isShown && _hasStoryEvent);
    if (!isShown)
        UIUtil::SetDisplay(_spiritBuffInfo, false);
}

Routine WallDefenseSequence::UpdateMainSelect()
{
    UIUtil::SetDisplay(_targetList, false);
    SetSelectCamera(false);
    // Waits for a tap or for the end of the storm. If both fall into one frame, the end wins
    // below; in UpdateTargetList it is the tapped target that wins.
    while (_wallDefenseMainSelect->CurrentMode == WallDefenseMainSelect::Mode::None && !IsEventOver())
    {
        co_yield CheckWaveIfAsked();
        co_yield Frame{};
    }
    _stateMachine.Next(IsEventOver() ? State::EventEnd : State::TargetList);
}

void WallDefenseSequence::EnterTargetList()
{
    // Coming back from a target, the old id would still be set and UpdateTargetList would open it
    // again without a tap.
    _targetId = -1;
    // TargetList() makes the list if need be, so from here on _targetList can be used directly.
    UIUtil::SetDisplay(TargetList(), true);
    _targetList->UpdateList(Model()->WallDefenseTargetDatas);
    _targetList->In();
    if (std::exchange(_isReloadedAll, false))
        SimpleInformation::Tell(MstMessageTypeEnum::ReloadEnemyAll);
}

Routine WallDefenseSequence::UpdateTargetList()
{
    UIUtil::SetDisplay(_questDetail, false);
    co_yield LoadField();
    // The test for an empty list must come first, as back() needs an element. With several
    // Apostles, the last one is used for the cut-in.
    if (const auto great = Model()->GetOwnTargetData(MstWdEnemyTypeEnum::Apostle);
        !great.empty() && Model()->IsArrivedWave())
        co_yield WaitForInvasionCutIn(great.back()->GetEnemyId());
    SetSelectCamera(true);
    while (_targetId < 0 && !IsEventOver())
    {
        co_yield CheckWaveIfAsked();
        co_yield Frame{};
    }
    if (_targetId >= 0)
        _targetList->Forward();
    _stateMachine.Next(_targetId >= 0 ? State::QuestDetail : State::EventEnd);
}

WallDefenseTargetList* WallDefenseSequence::TargetList()
{
    // Made on first use and then kept, so the callbacks are set just once. The tap on a target
    // only stores its id; UpdateTargetList does the rest.
    if (!_targetList)
    {
        _targetList = Instantiate<WallDefenseTargetList>(Template::Find("wall/WallDefenseTargetList"), _nullTargetList);
        _targetList->Initialize();
        _targetList->OnTapAction = {this, [this](int64_t id) { _targetId = id; }};
        _targetList->OnTapReloadAction = {this, &WallDefenseSequence::OnTapReload};
        _targetList->OnTapReloadAllAction = {this, &WallDefenseSequence::OnTapReloadAll};
        _targetList->OnTapFriendAction = {
            this, [this](int64_t userId, int64_t styleId) { RequestFriend(userId, styleId); }};
        _targetList->Reset();
    }
    return _targetList;
}

Routine WallDefenseSequence::UpdateReload()
{
    // _reloadId must name a target that the model holds, as it is used without a further look.
    const auto target = Model()->GetData(_reloadId);
    const auto answer = co_await Hub<WallDefenses>()->SendWalldefenseReloadEnemy(target->HelpDisplayData);
    if (answer && answer->UpdateHelpDisplayData) // a refusal may tell nothing: the foe stays as it was behind it
        target->HelpDisplayData = answer->UpdateHelpDisplayData;
    Model()->ResetReloadSingle();
    // Has to be caught before CheckAnswer, which treats every code but a success as a failure and
    // ends at the title. A defeated target instead leads to fresh news for the whole list.
    if (CodeOf(answer) == int32_t(WalldefenseResCode::TargetDefeated))
    {
        co_yield ShowMessage(MstMessageTypeEnum::WdMsgTargetDefeated);
        _stateMachine.Next(State::ReloadAll);
        co_return;
    }
    co_yield CheckAnswer(CodeOf(answer));
    _targetList->UpdateReloadedTargetData(target);
    SimpleInformation::Tell(MstMessageTypeEnum::ReloadEnemy);
    _stateMachine.Next(State::TargetList);
}

Routine WallDefenseSequence::UpdateReloadAll()
{
    TargetList()->Out();
    co_yield Frame{};
    Model()->ResetReloadWhole();
    // Two notes for the way back through GetInfo: the first makes Notify pass over the main
    // select, the second makes EnterTargetList tell the player that the list is new.
    _isSkipMainSelect = _isReloadedAll = true;
    _stateMachine.Next(State::GetInfo);
}

// ---- the way out

bool WallDefenseSequence::IsEventOver() const { return !IsValid(Model()->WdRecord(), TimeUtil::ServerTime()); }

// Comes back only on success, so a caller that waits for it may use the answer on the next line.
Routine WallDefenseSequence::CheckAnswer(int32_t resCode)
{
    if (IsSuccess(resCode))
        co_return;
    co_yield DialogManager::TellFailure(resCode);
    DialogHooks::ReturnToTitle();
    // Keeps the waiting caller from going on with a failed answer while the title screen is on its
    // way.
    for (;;)
        co_yield Frame{};
}

Routine WallDefenseSequence::CheckInfo(int32_t resCode)
{
    // Over isn't treated as a failure: it asks for the storm's closing message instead of the
    // error dialog and the title.
    if (resCode == int32_t(WalldefenseResCode::Over))
        _stateMachine.Next(State::EventEnd);
    else
        co_yield CheckAnswer(resCode);
}

Routine WallDefenseSequence::ShowMessage(MstMessageTypeEnum message)
{
    // The notice's routine is handed on, so the caller has to co_yield it to wait for the dialog.
    return DialogManager::OpenNotice({}, Message::Get(message));
}

Routine WallDefenseSequence::UpdateEventEnd()
{
    co_yield ShowMessage(MstMessageTypeEnum::WdEventPeriodEndMessage);
    LeaveFor(StaticScene::Home);
}

void WallDefenseSequence::LeaveFor(Way way)
{
    // Set before the change of state, because UpdateTranslateScene reads the destination from
    // here.
    _way = std::move(way);
    _stateMachine.Next(State::TranslateScene);
}

Routine WallDefenseSequence::UpdateTranslateScene()
{
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    // Released only once the loading screen is fully there, so the field isn't seen losing its
    // models.
    ObjectPoolManager::Instance()->ReleaseRefAll();
    // The shop alone needs more than the way: which exchange to open with, and that its back
    // button leads here.
    if (_way.Scene == StaticScene::Shop)
        ShopManager::GotoShop(
            {.DefaultExchangeId = _exchangeId, .BackScene = SceneDefine::GetName(StaticScene::WallDefense)});
    else
        Screen::GoTo(_way);
}

// ---- the screen

void WallDefenseSequence::SetDisplayOverlayCanvas(bool enable) { UIUtil::SetDisplay(_uiOverlayCanvas, enable); }

void WallDefenseSequence::SwitchDisplayOverlayObjects(bool isMain)
{
    // One set is on while the other is off, and the common menu goes with the main one.
    for (const auto& object : _uiMainOverlayObjects)
        UIUtil::SetDisplay(object, isMain);
    for (const auto& object : _uiSubOverlayObjects)
        UIUtil::SetDisplay(object, !isMain);
    UIUtil::SetDisplay(_commonMenu, isMain);
}

void WallDefenseSequence::ShowAll(bool isShown)
{
    // The drama calls this as its ShowScreen, so the interface and the field vanish and return
    // together.
    UIUtil::SetDisplay(_root, isShown);
    ShowField(isShown);
}

void WallDefenseSequence::OpenCommonMenu()
{
    // A tap that arrives during a request or a cut-in is dropped. Closing has no such test and
    // works in every state.
    if (!IsBrowsing(_stateMachine.Current()))
        return;
    _isShowCommonMenu = true;
    _commonMenu->Show();
}

void WallDefenseSequence::CloseCommonMenu()
{
    _isShowCommonMenu = false;
    _commonMenu->Hide();
}

void WallDefenseSequence::OnTranslation(Way way)
{
    if (_isDisabledTransition)
        return;
    // The menu names no exchange, so one left from an earlier way to the shop must not open there.
    _exchangeId = 0;
    LeaveFor(std::move(way));
}

} // namespace App
