#include "title/TitleSequence.hpp"

#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "base/Log.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/util/StringDefine.hpp"
#include "core/util/StringExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ErrorHandler.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "draws/GachaManager.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "hub/HubHooks.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/CheckAppTime.hpp"
#include "hub/session/ScreenSleep.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/Connecting.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/ConfigDefine.hpp"
#include "ui/input/TouchEffectArea.hpp"
#include "ui/quality/QualityDefine.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TitleSequence)

void TitleSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_uiRoot, _gameStart, _menuButton, _downloadButton, _transferButton, _refundButton,
        _recollectionButton, _tapToStart, _tapToStartText, _appVersion, _friendCode, _appendTop, _refundTop,
        _dlPeriodTop, _refundPeriod, _dlPeriod));
}

void TitleSequence::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &TitleSequence::UpdateInit});
    _stateMachine.Register(State::Prepare, {this, &TitleSequence::UpdatePrepare});
    _stateMachine.Register(State::Idle, {this, &TitleSequence::UpdateIdle});
    _stateMachine.Register(State::VersionCheck, {this, &TitleSequence::UpdateVersionCheck});
    _stateMachine.Register(State::TermsOfService, {this, &TitleSequence::UpdateTermsOfService});
    _stateMachine.Register(State::Login, {this, &TitleSequence::UpdateLogin});
    _stateMachine.Register(State::RegisterUser, {this, &TitleSequence::UpdateRegisterUser});
    _stateMachine.Register(State::WaitMasterData, {this, &TitleSequence::UpdateWaitMasterData});
    _stateMachine.Register(State::WaitGetUser, {this, &TitleSequence::UpdateWaitGetUser});
    _stateMachine.Register(State::SnsConfirm, {this, &TitleSequence::UpdateSnsConfirm});
    _stateMachine.Register(State::DownloadAssetBundle, {this, &TitleSequence::UpdateDownloadAssetBundle});
    _stateMachine.Register(State::Refund, {this, &TitleSequence::UpdateRefund});
    _stateMachine.Register(State::Recollection, {this, &TitleSequence::UpdateRecollection});
    _stateMachine.Register(State::BranchTransit, {this, &TitleSequence::UpdateBranchTransit});
    _stateMachine.Register(State::TransitPrologue, {this, &TitleSequence::UpdateTransitPrologue});
    _stateMachine.Register(State::TransitHome, {this, &TitleSequence::UpdateTransitHome});
    _stateMachine.Register(State::TitleMenu, {this, &TitleSequence::UpdateTitleMenu});
    _stateMachine.Register(State::AppExit, {this, &TitleSequence::UpdateAppExit});
    _stateMachine.Register(State::ManualDownload, {this, &TitleSequence::UpdateManualDownload});
    _stateMachine.Register(State::TransferMenu, {this, &TitleSequence::UpdateTransferMenu});

    const auto aside = [this](State state) { return Callback<void()>(this, [this, state] { GoAside(state); }); };
    UIUtil::AddListener(_gameStart, {this, &TitleSequence::OnClickGameStart});
    UIUtil::AddListener(_menuButton, aside(State::TitleMenu));
    UIUtil::AddListener(_downloadButton, aside(State::ManualDownload));
    UIUtil::AddListener(_transferButton, aside(State::TransferMenu));
    UIUtil::AddListener(_refundButton, aside(State::Refund));
    UIUtil::AddListener(_recollectionButton, aside(State::Recollection));
    UIUtil::SetDisplay(_tapToStart, false);
    UIUtil::SetDisplay(_appendTop, false);
    for (AppButton* button : {_gameStart, _downloadButton, _transferButton})
        UIUtil::SetDisplay(button, false);

    _webApi.IgnoreErrorCheck = true;
    _webApi.SubNetworkGroup = true;
}

void TitleSequence::WhenEnabled()
{
    BackKey::ClearListener(); // nobody is left behind this screen
    _backKey.Push(this, {this, [this] { GoAside(State::AppExit); }});
}

// ---- the way here

void TitleSequence::ReturnToTitle(bool autoLogin, std::string dialogTitle, std::string dialogMsg)
{
    IsBusyReturnTitle = true;
    Clock::SetTimeScale(1);
    DialogManager::EmergencyDestroyAll();
    _autoLogIn = autoLogin && !Hub<ServiceEnd>()->IsServiceEnd();
    _autoDialogTitle = std::move(dialogTitle);
    _autoDialogMsg = std::move(dialogMsg);
    if (const auto title = Scene::FindComponent<TitleSequence>())
        return title->RequestInit();
    Rebuild();
}

void TitleSequence::Rebuild()
{
    DialogManager::EmergencyDestroyAll();
    NowLoading::Instance()->Show();
    SequenceManager::Instance()->LeaveAllFor(SceneDefine::GetName(SceneDefine::StaticScene::Title));
}

void TitleSequence::RequestInit()
{
    if (_stateMachine.Current() == State::Init)
        _stateMachine.Restart();
    else
        _stateMachine.Next(State::Init);
}

// ---- what the device knows of the player

bool TitleSequence::IsAccountEmpty() { return NetworkManager::AccountId.empty() || NetworkManager::Uuid.empty(); }

bool TitleSequence::ClearAccountLog()
{
    AppPrefs::AppLog().DeleteAll();
    AppPrefs::Save();
    HubHooks::CancelNotifications();
    DownloadManager::ClearLog();
    const bool isDone = Hub<ServiceEnd>()->DeleteStorageUserDataSaveInfo();
    if (!isDone)
        Log::Warning("title", "the offline copy of the player's data is still there");
    return isDone;
}

bool TitleSequence::ClearAccountAll()
{
    const bool isDone = ClearAccountLog();
    ConfigDefine::Clear();
    NetworkManager::ClearIds();
    return isDone;
}

// ---- from the beginning to the first tap

Routine TitleSequence::UpdateInit()
{
    const auto hub = Hub<ServiceEnd>();
    hub->ClearWorkData();
    CheckAppTime::EnableFunction = false;
    IsBusyReturnTitle = false;
    _versionCheckNextState.reset();
    _responseTosVersion = {};
    Clock::SetTimeScale(1);
    QualityDefine::SetShadowDefault();
    ErrorHandler::Instance()->InitializeTitle();
    NetworkManager::LoadIds();
    WebApi::ForceBusyStatusClear();
    Connecting::Instance()->Clear();
    TutorialManager::Instance()->Clear();
    GachaManager::Clear();
    DramaManager::Instance()->DestroyRequestForce();
    NowLoading::Instance()->Hide();
    HubHooks::CancelNotifications();
    Hub<ScreenSleep>()->SetUpdateScreenSleep(true);
    TouchEffectArea::Instance()->SetEnableEffect(true);
    AppTimeUtil::EnableCheckRelogin = AppTimeUtil::EnableCheckContributionEventInit = !hub->IsServiceEnd();

    InitAssets(!hub->IsOfflineApp());

    UIUtil::SetDisplay(_tapToStart, false);
    UIUtil::SetDisplay(_uiRoot, !_autoLogIn);
    ShowAccount();
    _stateMachine.Next(State::Prepare);
    co_return;
}

// What an earlier run has left behind goes, and so do its sounds.
void TitleSequence::InitAssets(bool isOnline)
{
    const auto downloads = DownloadManager::Instance();
    downloads->CancelDownloadBundle();
    downloads->ClearDownload();
    downloads->SetNetworkEnable(isOnline);
    downloads->EnableSaveBundleInfo = false;
    DownloadManager::SaveLog();
    AssetBundleManager::Instance()->AutoRefreshBundleListWhenError = isOnline;
    AssetBundleManager::Instance()->AutoSaveHash = true;
    AssetManager::Instance()->ForceClear(true, false);
    AssetUpkeep::RequestUnloadUnusedAssets(false);

    AudioManager::ClearSavePlayInfo();
    AudioManager::StopAmbAll();
    AudioManager::StopSeAll();
    AudioManager::StopVoiceAll();
    AudioManager::StopDucking();
}

void TitleSequence::ShowAccount()
{
    char server[16]; // tells which one this is, without naming it
    std::snprintf(server, sizeof(server), "%04x", StringDefine::GetCheckSum(NetworkManager::ServerUri()));
    UIUtil::SetText(_appVersion, "Ver." + std::string(AppFacts::Version()) + " s(" + server + ")");
    const int64_t code = NetworkManager::FriendCode;
    UIUtil::SetText(_friendCode, code ? "ID " + StringExtensions::WithComma(code) : "");
}

Routine TitleSequence::UpdatePrepare()
{
    if (!_autoDialogMsg.empty())
        co_yield DialogManager::OpenNotice(std::exchange(_autoDialogTitle, {}), std::exchange(_autoDialogMsg, {}));
    Connecting::Instance()->SetDispIcon(true);
    co_yield DownloadManager::Instance()->WaitIdle();
    Connecting::Instance()->SetDispIcon(false);
    co_yield AssetUpkeep::WaitUnloadUnusedAssets();
    if (!Hub<ServiceEnd>()->IsOfflineApp())
        co_yield AdjustClientTime(true);
    UIUtil::SetDisplay(_uiRoot, !_autoLogIn);
    if (!_autoLogIn)
        AudioManager::PlayBgm(Pellor::SystemBgm::Cue::Bgm_Title);
    _stateMachine.Next(std::exchange(_autoLogIn, false) ? State::VersionCheck : State::Idle);
}

Routine TitleSequence::UpdateIdle()
{
    const auto hub = Hub<ServiceEnd>();
    Hub<ScreenSleep>()->SetUpdateScreenSleep(true);
    const RefundPeriodStatus status = hub->GetRefundPeriodStatus();
    SetServiceStatusUI(status);
    while (hub->GetRefundPeriodStatus() == status)
        co_yield Frame{};
    RequestInit();
}

void TitleSequence::SetServiceStatusUI(RefundPeriodStatus status)
{
    if (_srcTapToStartText.empty())
        _srcTapToStartText = _tapToStartText->Text;
    const bool isEnd = IsServiceEnd(status), isOffline = IsOfflineApp(status);
    UIUtil::SetDisplay(_gameStart, !isEnd);
    UIUtil::SetDisplay(_downloadButton, !isEnd);
    UIUtil::SetDisplay(_transferButton, !isOffline);
    UIUtil::SetDisplay(_appendTop, isEnd);
    UIUtil::SetDisplay(_refundTop, IsRefundPeriodAvailable(status));
    UIUtil::SetDisplay(_dlPeriodTop, isEnd && !isOffline);
    UIUtil::SetDisplay(_tapToStart, true);
    UIUtil::SetText(_tapToStartText, isEnd ? Message::Get(MstMessageTypeEnum::MsgServiceEnd) : _srcTapToStartText);

    const auto period = Hub<ServiceEnd>()->GetRefundPeriod();
    const std::string end = period ? AppTimeUtil::GetYmdHmString(period->RfEnd) : "";
    UIUtil::SetText(_refundPeriod, period ? Message::Get(MstMessageTypeEnum::MsgRefundPeriod, {end}) : "");
    UIUtil::SetText(_dlPeriod, period ? Message::Get(MstMessageTypeEnum::MsgDownloadPeriod, {end}) : "");
}

void TitleSequence::OnClickGameStart()
{
    if (!IsIdle())
        return;
    NowLoading::Instance()->Show(); // what has to be asked on the way lies above it
    UIUtil::SetDisplay(_tapToStart, false);
    _versionCheckNextState.reset();
    _stateMachine.Next(State::VersionCheck);
}

void TitleSequence::GoAside(State state)
{
    if (!IsIdle())
        return;
    const bool asksServer = state == State::TitleMenu || state == State::ManualDownload || state == State::TransferMenu;
    if (asksServer && !Hub<ServiceEnd>()->IsOfflineApp())
        _versionCheckNextState = std::exchange(state, State::VersionCheck);
    _stateMachine.Next(state);
}

// ---- telling

Routine TitleSequence::ShowAccountNotFound()
{
    return DialogManager::OpenNotice({}, Message::Get(MstMessageTypeEnum::MsgAccountNotFound));
}

Routine TitleSequence::Fail(int32_t code) { return Fail(Message::GetByResCode(code, true)); }

Routine TitleSequence::Fail(std::string message)
{
    co_yield DialogManager::OpenErrorModal(std::move(message));
    RequestInit();
}

} // namespace App
