// From the version check to a player who is logged in.
#include "assets/download/DownloadManager.hpp"
#include "base/Codec.hpp"
#include "core/define/EnvDefine.hpp"
#include "core/Message.hpp"
#include "core/SmartReporter.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ScrollMessageDialogContent.hpp"
#include "engine/Platform.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/session/CheckAppTime.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "net/api/ResCode.hpp"
#include "net/NetworkManager.hpp"
#include "net/ServerAddress.hpp"
#include "platform/AgreementDialogContent.hpp"
#include "platform/notice/AppNotification.hpp"
#include "platform/services/AppAttribution.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "shop/ShopManager.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

namespace
{

constexpr const char* OfflineTosVersion = "1.0.0"; // of terms and disclaimer, when no server tells one

} // namespace

// ---- the version, and which server this is

Routine TitleSequence::UpdateVersionCheck()
{
    if (_versionCheckNextState) // whether the server is well doesn't matter there, only where it is
    {
        FollowRedirect(co_await Hub<AccountCommands>()->SendHealthCheck(&_webApi));
        _stateMachine.Next(*std::exchange(_versionCheckNextState, std::nullopt));
        co_return;
    }
    if (!co_await ExecVersionCheck())
    {
        RequestInit();
        co_return;
    }
    const Text agreed = AppPrefs::GetTosVersion();
    const bool isNew = IsAccountEmpty() || agreed.empty();
    const bool hasChanged = !_responseTosVersion.empty() && agreed != _responseTosVersion;
    _stateMachine.Next(isNew || hasChanged ? State::TermsOfService : State::Login);
}

Reply<bool> TitleSequence::ExecVersionCheck()
{
    auto answer = co_await Hub<AccountCommands>()->SendVersionCheck();
    if (FollowRedirect(answer))
        answer = co_await Hub<AccountCommands>()->SendVersionCheck();
    if (IsSuccess(answer))
    {
        EnvDefine::ServerEnvironmentFlag = answer->EnvironmentFlag;
        _responseTosVersion = answer->TosVersion;
    }
    else
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(CodeOf(answer), true));
    co_return IsSuccess(answer);
}

// The account's ids go to the new address next, so it has to be one that can be trusted.
bool TitleSequence::FollowRedirect(const ProtocolVersionCheckResponse* answer)
{
    Ref<EnvServer> server;
    const bool isRedirect = answer && answer->ResCode == int32_t(SystemResCode::ServerRedirection)
        && FromJson(answer->Message, server) && server;
    bool isApplied = false;
    if (isRedirect)
    {
        const bool hasMoved = !server->Game.empty() && NetworkManager::SetServerUri(server->Game);
        const auto assets = ServerAddress::Parse(server->Asset), web = ServerAddress::Parse(server->Web);
        if (assets)
            DownloadManager::CdnRoot = assets->Uri;
        if (web)
            WebViewManager::WebRoot = web->Uri;
        isApplied = hasMoved || assets || web;
    }
    DownloadManager::ResetAssetBundlePath();
    ShowAccount();
    return isApplied;
}

Routine TitleSequence::AdjustClientTime(bool ignoreError)
{
    if (!ignoreError)
    {
        co_yield Hub<AccountCommands>()->SendGetServerTime();
        co_return;
    }
    const auto answer = co_await Hub<AccountCommands>()->SendGetServerTime(&_webApi);
    if (answer && answer->ServerTime > DateTimeDef::PelDateTimeMin)
        TimeUtil::SetServerTime(answer->ServerTime);
}

// ---- the terms

Routine TitleSequence::UpdateTermsOfService()
{
    if (_responseTosVersion.empty() // nobody plays without terms
        || !co_await AgreementDialogContent::Ask(
            MstMessageTypeEnum::TitleTosAgreeAsk, "title/TitleTosConfirmDialogContent"))
    {
        RequestInit();
        co_return;
    }
    AppPrefs::SetTosVersion(_responseTosVersion);
    _stateMachine.Next(State::Login);
}

Reply<bool> TitleSequence::ExecTermsOfService()
{
    if (AppPrefs::GetTosVersion() != OfflineTosVersion)
    {
        if (!co_await AgreementDialogContent::Ask(
                MstMessageTypeEnum::TitleTosAgreeAsk, "title/TitleTosConfirmDialogContent"))
            co_return false;
        AppPrefs::SetTosVersion(OfflineTosVersion);
    }
    if (AppPrefs::GetDisclaimerVersion() != OfflineTosVersion)
    {
        if (!co_await AgreementDialogContent::Ask(
                MstMessageTypeEnum::Disclaimer, "title/TitleDisclaimerConfirmDialogContent"))
            co_return false;
        AppPrefs::SetDisclaimerVersion(OfflineTosVersion);
    }
    co_return true;
}

// ---- the login

Routine TitleSequence::UpdateLogin()
{
    co_yield AdjustClientTime(false);
    if (Hub<ServiceEnd>()->IsServiceEnd())
    {
        RequestInit();
        co_return;
    }
    if (IsAccountEmpty())
    {
        _stateMachine.Next(State::RegisterUser);
        co_return;
    }
    if (!co_await ExecLogin())
    {
        RequestInit();
        co_return;
    }
    TellReporter();
    AppNotification::Initialize();
    const bool isNewAccount = AppPrefs::GetAttributionNeedRegisterUserFlag();
    AppPrefs::SetAttributionNeedRegisterUserFlag(false);
    AppAttribution::Initialize(isNewAccount);
    CheckAppTime::EnableFunction = true;
    AppPrefs::SetFileOwnerFriendCode(NetworkManager::FriendCode);
    _stateMachine.Next(State::WaitMasterData);
}

void TitleSequence::TellReporter()
{
    if (NetworkManager::UserId)
        SmartReporter::SetUserId(std::to_string(NetworkManager::UserId));
    SmartReporter::SetData("ServerEnv", NetworkManager::SaveEnvName);
    SmartReporter::SetData("GraphicSpec", std::string(NameOf(GameSetting::GraphicSpec)));
}

Reply<bool> TitleSequence::ExecLogin()
{
    // Without room the account would be gone with the next start.
    if (IsAccountEmpty() || !co_await AskForRoom(&NetworkManager::KeepIds))
        co_return false;
    const auto answer = co_await Hub<AccountCommands>()->SendLogin();
    const bool isBanned = answer && answer->Ban > 0;
    const bool isSuccess = !isBanned && IsSuccess(answer);
    if (isBanned)
        co_yield ShowBan();
    else if (isSuccess)
        co_yield ShowOperatorMessage();
    else if (CodeOf(answer) == int32_t(SystemResCode::PlayerUnknown))
        co_yield AskStartAfresh();
    else if (answer)
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(CodeOf(answer), true));
    co_return isSuccess;
}

Routine TitleSequence::ShowBan()
{
    const std::string title = Message::Get(MstMessageTypeEnum::TitleBanUser);
    const auto reasons = Hub<AccountCommands>()->GetLoginMessageInfoList(UserMessageTypeEnum::Ban);
    if (reasons.empty())
        co_yield DialogManager::OpenNotice(title, Message::Get(MstMessageTypeEnum::MsgBanUser));
    for (const Ref<LoginMessageInfo>& reason : reasons)
        co_yield DialogManager::OpenNotice(title, reason->Message);
}

Routine TitleSequence::ShowOperatorMessage()
{
    const auto messages = Hub<AccountCommands>()->GetLoginMessageInfoList(UserMessageTypeEnum::Gm);
    for (const Ref<LoginMessageInfo>& message : messages)
        if (!message->IsRead)
        {
            co_yield ScrollMessageDialogContent::Show(
                Message::Get(MstMessageTypeEnum::Message), {.Message = message->Message});
            co_yield Hub<AccountCommands>()->SendUserReadLoginMessage({message});
        }
}

Routine TitleSequence::AskStartAfresh()
{
    const bool isYes = co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::MsgNewGame),
        Message::Get(MstMessageTypeEnum::MsgPlayerUnknownAsk, {NetworkManager::FriendCode}),
        Dialog::CancelOperationType::IgnoreOutside);
    if (isYes)
        ClearAccountAll();
    ShowAccount();
}

Reply<bool> TitleSequence::AskForRoom()
{
    return AskForRoom([] { return Folders::FindFault() == Folders::Fault::None; });
}

Reply<bool> TitleSequence::AskForRoom(Callback<bool()> canSave)
{
    while (!canSave())
        if (co_await DialogManager::OpenRetryQuestion(Message::GetFolderFault()) == false)
            co_return canSave(); // there may be room by now
    co_return true;
}

// Two requests of the same kind: the second one returns what the first one got, so that a lost answer costs nothing.
Routine TitleSequence::UpdateRegisterUser()
{
    if (!co_await AskForRoom())
    {
        RequestInit();
        co_return;
    }
    auto answer = co_await Hub<AccountCommands>()->RegisterUserV2({});
    if (IsSuccess(answer))
        answer = co_await Hub<AccountCommands>()->RegisterUserV2(Text(answer->Confirm));
    if (!IsSuccess(answer))
    {
        co_yield Fail(CodeOf(answer));
        co_return;
    }
    const ProtocolRegisterUserV2Response& account = *answer;
    NetworkManager::SaveIds(account.AccountId, account.Uuid, account.TransferId, account.FriendCode);
    AppPrefs::SetAttributionNeedRegisterUserFlag(true); // for whoever counts installations
    ShowAccount();
    _stateMachine.Next(State::Login);
}

// ---- the player's data

Reply<bool> TitleSequence::ExecGetUserData()
{
    const bool isSuccess = co_await Hub<AccountCommands>()->SendGetUserData();
    const auto& profile = Hub()->User().Profile;
    if (!isSuccess || !profile)
    {
        co_yield DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::MsgGetUserDataError));
        co_return false;
    }
    AppPrefs::SetLatestHeroName(profile->HeroName);
    co_yield ShopManager::CheckIncompletePurchase();
    co_return true;
}

} // namespace App
