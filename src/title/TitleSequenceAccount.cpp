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
        const Answer<Ref<ProtocolVersionCheckResponse>> answer;
        co_yield Hub<AccountCommands>()->SendHealthCheck(&_webApi, answer);
        FollowRedirect(*answer);
        _stateMachine.Next(*std::exchange(_versionCheckNextState, std::nullopt));
        co_return;
    }
    const Answer<bool> isSuccess;
    co_yield ExecVersionCheck(isSuccess);
    if (!*isSuccess)
    {
        RequestInit();
        co_return;
    }
    const Text agreed = AppPrefs::GetTosVersion();
    const bool isNew = IsAccountEmpty() || agreed.empty();
    const bool hasChanged = !_responseTosVersion.empty() && agreed != _responseTosVersion;
    _stateMachine.Next(isNew || hasChanged ? State::TermsOfService : State::Login);
}

Routine TitleSequence::ExecVersionCheck(Succeeded callback)
{
    const Answer<Ref<ProtocolVersionCheckResponse>> answer;
    co_yield Hub<AccountCommands>()->SendVersionCheck(answer);
    if (FollowRedirect(*answer))
        co_yield Hub<AccountCommands>()->SendVersionCheck(answer);
    const int32_t code = CodeOf(*answer);
    if (IsSuccess(code))
    {
        EnvDefine::ServerEnvironmentFlag = (*answer)->EnvironmentFlag;
        _responseTosVersion = (*answer)->TosVersion;
    }
    else
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(code, true));
    callback(IsSuccess(code));
}

// The account's ids go to the new address next, so it has to be one that can be trusted.
bool TitleSequence::FollowRedirect(const ProtocolVersionCheckResponse* answer)
{
    Ref<EnvServer> server;
    const bool isRedirect = answer && answer->ResCode == int32_t(SystemResCode::ServerRedirection)
        && FromJson(answer->Message, server) && server;
    bool hasMoved = false;
    if (isRedirect)
    {
        hasMoved = !server->Game.empty() && NetworkManager::SetServerUri(server->Game);
        if (const auto assets = ServerAddress::Parse(server->Asset))
            DownloadManager::CdnRoot = assets->Uri;
        if (const auto web = ServerAddress::Parse(server->Web))
            WebViewManager::WebRoot = web->Uri;
    }
    DownloadManager::ResetAssetBundlePath();
    ShowAccount();
    return hasMoved;
}

Routine TitleSequence::AdjustClientTime(bool ignoreError)
{
    if (!ignoreError)
    {
        co_yield Hub<AccountCommands>()->SendGetServerTime();
        co_return;
    }
    const Answer<Ref<ProtocolCmdResponse>> answer;
    co_yield Hub<AccountCommands>()->SendGetServerTime(&_webApi, answer);
    if (*answer && (*answer)->ServerTime > DateTimeDef::PelDateTimeMin)
        TimeUtil::SetServerTime((*answer)->ServerTime);
}

// ---- the terms

Routine TitleSequence::UpdateTermsOfService()
{
    const Answer<bool> isAgreed;
    co_yield AgreementDialogContent::Ask(
        MstMessageTypeEnum::TitleTosAgreeAsk, "title/TitleTosConfirmDialogContent", isAgreed);
    if (!*isAgreed)
    {
        RequestInit();
        co_return;
    }
    // A server without terms of its own counts as having the first ones, so that a new player is asked once.
    AppPrefs::SetTosVersion(_responseTosVersion.empty() ? Text("0") : _responseTosVersion);
    _stateMachine.Next(State::Login);
}

Routine TitleSequence::ExecTermsOfService(Succeeded callback)
{
    const Answer<bool> isAgreed(true);
    if (AppPrefs::GetTosVersion() != OfflineTosVersion)
    {
        co_yield AgreementDialogContent::Ask(
            MstMessageTypeEnum::TitleTosAgreeAsk, "title/TitleTosConfirmDialogContent", isAgreed);
        if (*isAgreed)
            AppPrefs::SetTosVersion(OfflineTosVersion);
    }
    if (*isAgreed && AppPrefs::GetDisclaimerVersion() != OfflineTosVersion)
    {
        *isAgreed = false;
        co_yield AgreementDialogContent::Ask(
            MstMessageTypeEnum::Disclaimer, "title/TitleDisclaimerConfirmDialogContent", isAgreed);
        if (*isAgreed)
            AppPrefs::SetDisclaimerVersion(OfflineTosVersion);
    }
    callback(*isAgreed);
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
    const Answer<bool> isSuccess;
    co_yield ExecLogin(isSuccess);
    if (!*isSuccess)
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

Routine TitleSequence::ExecLogin(Succeeded callback)
{
    const Answer<Ref<ProtocolCmdLoginResponse>> answer;
    const Answer<bool> isKept; // else the account would be gone with the next start
    if (!IsAccountEmpty())
        co_yield AskForRoom(&NetworkManager::KeepIds, isKept);
    if (*isKept)
        co_yield Hub<AccountCommands>()->SendLogin(answer);
    const bool isBanned = *answer && (*answer)->Ban > 0;
    const bool isSuccess = !isBanned && IsSuccess(*answer);
    if (isBanned)
        co_yield ShowBan();
    else if (isSuccess)
        co_yield ShowOperatorMessage();
    else if (CodeOf(*answer) == int32_t(SystemResCode::PlayerUnknown))
        co_yield AskStartAfresh();
    else if (*answer)
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(CodeOf(*answer), true));
    callback(isSuccess);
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
            co_yield Hub<AccountCommands>()->SendUserReadLoginMessage({message}, {});
        }
}

Routine TitleSequence::AskStartAfresh()
{
    const Answer<bool> isYes;
    co_yield DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::MsgNewGame),
        Message::Get(MstMessageTypeEnum::MsgPlayerUnknownAsk, {NetworkManager::FriendCode}), isYes,
        Dialog::CancelOperationType::IgnoreOutside);
    if (*isYes)
        ClearAccountAll();
    ShowAccount();
}

Routine TitleSequence::AskForRoom(Succeeded callback)
{
    return AskForRoom([] { return Folders::FindFault() == Folders::Fault::None; }, std::move(callback));
}

Routine TitleSequence::AskForRoom(Callback<bool()> canSave, Succeeded callback)
{
    bool isSaved = canSave();
    for (const Answer<bool> isRetry = true; !isSaved && *isRetry; isSaved = canSave())
        co_yield DialogManager::OpenRetryQuestion(Message::GetFolderFault(), isRetry);
    callback(isSaved);
}

// Two requests of the same kind: the second one returns what the first one got, so that a lost answer costs nothing.
Routine TitleSequence::UpdateRegisterUser()
{
    const Answer<bool> hasRoom;
    co_yield AskForRoom(hasRoom);
    if (!*hasRoom)
    {
        RequestInit();
        co_return;
    }
    const Answer<Ref<ProtocolRegisterUserV2Response>> answer;
    co_yield Hub<AccountCommands>()->RegisterUserV2({}, answer);
    if (IsSuccess(*answer))
        co_yield Hub<AccountCommands>()->RegisterUserV2(Text((*answer)->Confirm), answer);
    if (!IsSuccess(*answer))
    {
        co_yield Fail(CodeOf(*answer));
        co_return;
    }
    const ProtocolRegisterUserV2Response& account = *(*answer).get();
    NetworkManager::SaveIds(account.AccountId, account.Uuid, account.TransferId, account.FriendCode);
    AppPrefs::SetAttributionNeedRegisterUserFlag(true); // for whoever counts installations
    ShowAccount();
    _stateMachine.Next(State::Login);
}

// ---- the player's data

Routine TitleSequence::ExecGetUserData(Succeeded callback)
{
    const Answer<bool> isSuccess;
    co_yield Hub<AccountCommands>()->SendGetUserData(isSuccess);
    if (const auto& profile = Hub()->User().Profile; *isSuccess && profile)
    {
        AppPrefs::SetLatestHeroName(profile->HeroName);
        co_yield ShopManager::CheckIncompletePurchase();
    }
    else
    {
        *isSuccess = false;
        co_yield DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::MsgGetUserDataError));
    }
    callback(*isSuccess);
}

} // namespace App
