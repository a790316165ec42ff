#include "title/TitleSequence.hpp"

#include "assets/AssetManager.hpp"
#include "assets/download/DownloadLoading.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "base/Codec.hpp"
#include "core/define/EnvDefine.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ErrorHandler.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "hub/DataManager.hpp"
#include "net/api/Connecting.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/protocol/base.hpp"
#include "records/user/profile.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/MasterdataManager.hpp"
#include "title/AgreementDialogContent.hpp"

namespace App
{

HOVRA_COMPONENT(TitleSequence)

namespace
{

constexpr int32_t NoAnswer = -2;

template <class Response>
int32_t CodeOf(const Ref<Response>& answer)
{
    return answer ? answer->ResCode : NoAnswer;
}

bool IsSuccess(int32_t code) { return code == int32_t(SystemResCode::Success); }
bool IsAccountEmpty() { return NetworkManager::AccountId.empty() || NetworkManager::Uuid.empty(); }

} // namespace

void TitleSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_uiRoot, _gameStart, _menuButton, _tapToStart, _appVersion, _friendCode));
}

void TitleSequence::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &TitleSequence::UpdateInit});
    _stateMachine.Register(State::Prepare, {this, &TitleSequence::UpdatePrepare});
    _stateMachine.RegisterActions(State::Idle, {this, [this] { _tapToStart->SetActive(true); }}, {});
    _stateMachine.Register(State::VersionCheck, {this, &TitleSequence::UpdateVersionCheck});
    _stateMachine.Register(State::TermsOfService, {this, &TitleSequence::UpdateTermsOfService});
    _stateMachine.Register(State::Login, {this, &TitleSequence::UpdateLogin});
    _stateMachine.Register(State::RegisterUser, {this, &TitleSequence::UpdateRegisterUser});
    _stateMachine.Register(State::WaitMasterData, {this, &TitleSequence::UpdateWaitMasterData});
    _stateMachine.Register(State::WaitGetUser, {this, &TitleSequence::UpdateWaitGetUser});
    _stateMachine.Register(State::DownloadAssetBundle, {this, &TitleSequence::UpdateDownloadAssetBundle});
    _stateMachine.Register(State::TransitHome, {this, &TitleSequence::UpdateTransitHome});
    _stateMachine.Register(State::TitleMenu, {this, &TitleSequence::UpdateTitleMenu});
    _stateMachine.Register(State::AppExit, {this, &TitleSequence::UpdateAppExit});
    _gameStart->AddListenerOnClick({this, &TitleSequence::OnClickGameStart});
    _menuButton->AddListenerOnClick({this, [this] { GoAside(State::TitleMenu); }});
    _tapToStart->SetActive(false);
}

void TitleSequence::WhenEnabled()
{
    BackKey::ClearListener(); // nobody is left behind this screen
    _backKey.Push(this, {this, [this] { GoAside(State::AppExit); }});
}

void TitleSequence::ReturnToTitle(bool autoLogin, std::string dialogTitle, std::string dialogMsg)
{
    Clock::SetTimeScale(1);
    DialogManager::EmergencyDestroyAll();
    _autoLogIn = autoLogin;
    _autoDialogTitle = std::move(dialogTitle);
    _autoDialogMsg = std::move(dialogMsg);
    if (const auto title = Scene::FindComponent<TitleSequence>())
        return title->RequestInit();
    NowLoading::Instance()->Show();
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::Title));
}

void TitleSequence::RequestInit()
{
    if (_stateMachine.Current() == State::Init)
        _stateMachine.Restart();
    else
        _stateMachine.Next(State::Init);
}

Routine TitleSequence::UpdateInit()
{
    _responseTosVersion = {};
    Clock::SetTimeScale(1);
    ErrorHandler::Instance()->InitializeTitle();
    NetworkManager::LoadIds();
    WebApi::ForceBusyStatusClear();
    Connecting::Instance()->Clear();
    NowLoading::Instance()->Hide();
    AssetManager::Instance()->ForceClear(true, false);
    DataManager::Instance()->ClearWorkData();
    AudioManager::ClearSavePlayInfo();
    AudioManager::StopAmbAll();
    AudioManager::StopSeAll();
    AudioManager::StopVoiceAll();
    AudioManager::StopDucking();
    _tapToStart->SetActive(false);
    _uiRoot->SetActive(!_autoLogIn);
    ShowAccount();
    _stateMachine.Next(State::Prepare);
    co_return;
}

void TitleSequence::ShowAccount()
{
    uint32_t sum = 0; // tells which server this is, without naming it
    for (const char byte : NetworkManager::ServerUri())
        sum += uint8_t(byte);
    char server[16];
    std::snprintf(server, sizeof(server), "%04x", sum);
    _appVersion->Text = "Ver." + std::string(AppFacts::Version()) + " s(" + server + ")";
    _friendCode->Text = NetworkManager::FriendCode ? std::to_string(NetworkManager::FriendCode) : "";
}

Routine TitleSequence::UpdatePrepare()
{
    if (!_autoDialogMsg.empty())
    {
        const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
        setting->Title = std::exchange(_autoDialogTitle, {});
        setting->Message = std::exchange(_autoDialogMsg, {});
        co_yield DialogManager::OpenModal(setting);
    }
    if (!_autoLogIn)
        AudioManager::PlayBgm(Pellor::SystemBgm::Cue::Bgm_Title);
    _stateMachine.Next(std::exchange(_autoLogIn, false) ? State::VersionCheck : State::Idle);
}

void TitleSequence::OnClickGameStart()
{
    if (!IsIdle())
        return;
    _tapToStart->SetActive(false);
    _stateMachine.Next(State::VersionCheck);
}

Routine TitleSequence::UpdateVersionCheck()
{
    const Answer<Ref<ProtocolVersionCheckResponse>> answer;
    co_yield DataManager::Instance()->SendVersionCheck(answer);
    if (CodeOf(*answer) == int32_t(SystemResCode::ServerRedirection))
    {
        Ref<EnvServer> server;
        if (FromJson((*answer)->Message, server) && server && !server->Game.empty()
            && NetworkManager::SetServerUri(server->Game))
        {
            ShowAccount();
            co_yield DataManager::Instance()->SendVersionCheck(answer);
        }
    }
    if (!IsSuccess(CodeOf(*answer)))
    {
        co_yield Fail(CodeOf(*answer));
        co_return;
    }
    EnvDefine::ServerEnvironmentFlag = (*answer)->EnvironmentFlag;
    // A server without terms of its own counts as having the first ones, so that a new player is asked once.
    _responseTosVersion = (*answer)->TosVersion.empty() ? Text("0") : (*answer)->TosVersion;
    const Text agreed = AppPrefs::GetTosVersion();
    const bool isNew = IsAccountEmpty() || agreed.empty();
    const bool hasChanged = !(*answer)->TosVersion.empty() && agreed != _responseTosVersion;
    _stateMachine.Next(isNew || hasChanged ? State::TermsOfService : State::Login);
}

Routine TitleSequence::UpdateTermsOfService()
{
    const Answer<bool> isAgreed;
    co_yield AskAgreement(MstMessageTypeEnum::TitleTosAgreeAsk, "title/TitleTosConfirmDialogContent", isAgreed);
    if (!*isAgreed)
    {
        RequestInit();
        co_return;
    }
    AppPrefs::SetTosVersion(_responseTosVersion);
    _stateMachine.Next(State::Login);
}

Routine TitleSequence::AskAgreement(MstMessageTypeEnum title, const char* content, Callback<void(bool)> callback)
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->Title = Message::Get(title);
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    setting->SetButtonText(Dialog::ButtonType::Yes, MstMessageTypeEnum::Agree);
    setting->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Disagree);
    setting->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    setting->CustomContent = Template::Find(content);
    setting->OnSetupCustomContent = {
        Always, [callback](SceneObject* object) { object->Get<AgreementDialogContent>()->Initialize({callback}); }};
    return DialogManager::OpenModal(setting);
}

Routine TitleSequence::UpdateLogin()
{
    if (IsAccountEmpty())
    {
        _stateMachine.Next(State::RegisterUser);
        co_return;
    }
    const Answer<Ref<ProtocolCmdLoginResponse>> answer;
    co_yield DataManager::Instance()->SendLogin(answer);
    if (*answer && (*answer)->Ban > 0)
        co_yield ShowBan();
    else if (!IsSuccess(CodeOf(*answer)))
        co_yield Fail(CodeOf(*answer));
    else
        _stateMachine.Next(State::WaitMasterData);
}

Routine TitleSequence::ShowBan()
{
    std::vector<std::string> reasons;
    for (const auto& message : DataManager::Instance()->GetLoginMessageInfoList(UserMessageTypeEnum::Ban))
        reasons.push_back(message->Message);
    if (reasons.empty())
        reasons.push_back(Message::Get(MstMessageTypeEnum::MsgBanUser));
    for (const std::string& reason : reasons)
    {
        const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
        setting->Title = Message::Get(MstMessageTypeEnum::TitleBanUser);
        setting->Message = reason;
        co_yield DialogManager::OpenModal(setting);
    }
    RequestInit();
}

// Two requests of the same kind: the second one returns what the first one got, so that a lost answer costs nothing.
Routine TitleSequence::UpdateRegisterUser()
{
    const Answer<Ref<ProtocolRegisterUserV2Response>> answer;
    co_yield DataManager::Instance()->RegisterUserV2({}, answer);
    if (IsSuccess(CodeOf(*answer)))
        co_yield DataManager::Instance()->RegisterUserV2(Text((*answer)->Confirm), answer);
    if (!IsSuccess(CodeOf(*answer)))
    {
        co_yield Fail(CodeOf(*answer));
        co_return;
    }
    const ProtocolRegisterUserV2Response& account = *(*answer).get();
    NetworkManager::SaveIds(account.AccountId, account.Uuid, account.TransferId, account.FriendCode);
    ShowAccount();
    _stateMachine.Next(State::Login);
}

Routine TitleSequence::UpdateWaitMasterData()
{
    const auto manager = MasterdataManager::Instance();
    while (manager->IsBusy())
        co_yield Frame{};
    if (!DataManager::Instance()->IsMasterReceived)
        co_yield Fail(Message::Get(MstMessageTypeEnum::MsgLoadMasterDataError));
    else
        _stateMachine.Next(State::WaitGetUser);
}

Routine TitleSequence::UpdateWaitGetUser()
{
    const Answer<bool> isSuccess;
    co_yield DataManager::Instance()->SendGetUserData(isSuccess);
    const auto& profile = DataManager::Instance()->User().Profile;
    if (!*isSuccess || !profile)
    {
        co_yield Fail(Message::Get(MstMessageTypeEnum::MsgGetUserDataError));
        co_return;
    }
    AppPrefs::SetLatestHeroName(profile->HeroName);
    _stateMachine.Next(State::DownloadAssetBundle);
}

Routine TitleSequence::UpdateDownloadAssetBundle()
{
    const Answer<DownloadManager::DownloadResult> result = DownloadManager::DownloadResult::Error;
    co_yield DownloadManager::Instance()->DownloadBundleLoginCheck(DownloadLoading::Screen(), result);
    if (*result == DownloadManager::DownloadResult::Success)
        _stateMachine.Next(State::TransitHome);
    else
        RequestInit();
}

Routine TitleSequence::UpdateTransitHome()
{
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Login);
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::Home));
}

// ---- beside the road

void TitleSequence::GoAside(State state)
{
    if (IsIdle())
        _stateMachine.Next(state);
}

Routine TitleSequence::UpdateTitleMenu()
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->Title = Message::Get(MstMessageTypeEnum::Menu);
    setting->EnableButtonTextOkToClose = true;
    setting->CustomContent = Template::Find("title/TitleMenuDialogContent");
    co_yield DialogManager::OpenModal(setting);
    _stateMachine.Next(State::Idle);
}

Routine TitleSequence::UpdateAppExit()
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->Title = Message::Get(MstMessageTypeEnum::TitleExitConfirm);
    setting->Message = Message::Get(MstMessageTypeEnum::MsgExitAsk);
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    const Answer<Dialog::ButtonType> answer;
    setting->OnClick = answer;
    co_yield DialogManager::OpenModal(setting);
    if (*answer == Dialog::ButtonType::Yes)
        FrameLoop::Quit();
    else
        _stateMachine.Next(State::Idle);
}

Routine TitleSequence::Fail(int32_t code) { return Fail(Message::GetByResCode(code, true)); }

Routine TitleSequence::Fail(std::string message)
{
    co_yield DialogManager::OpenErrorModal(std::move(message));
    RequestInit();
}

} // namespace App
