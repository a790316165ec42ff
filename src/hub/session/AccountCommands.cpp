#include "hub/session/AccountCommands.hpp"

#include "base/Codec.hpp"
#include "engine/Platform.hpp"
#include "net/api/ResCode.hpp"
#include "net/NetworkManager.hpp"
#include "net/protocol/SecureId.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/GameSetting.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int32_t Platform = int32_t(PlatformType::Android);

Text RegistrationKey() { return NetworkManager::SaveEnvName + ".Registration"; }

void KeepRegistration(const Text& confirm)
{
    Config::Prefs().SetString(RegistrationKey(), confirm);
    Config::Prefs().Save();
}

// Who asks has the account's three ids and knows its password.
template <class Request>
Request WithProof(Text password)
{
    Request request;
    request.TransferId = NetworkManager::TransferId;
    request.SecureId = ComputeSecureId(NetworkManager::AccountId);
    request.Uuid = NetworkManager::Uuid;
    request.Password = std::move(password);
    return request;
}

} // namespace

AccountCommands::AccountCommands()
{
    _onClearWorkData.Add({this, [this]
        {
            _loginMessageInfoList.clear();
            _loginBonusData = {};
        }});
}

// ---- before the login

Routine AccountCommands::SendHealthCheck(Handle<WebApi> webApi, Answered<ProtocolVersionCheckResponse> callback)
{
    const Answer<Ref<ProtocolVersionCheckResponse>> answer;
    co_yield webApi->PostParallel(ProtocolVersionCheckRequest(), answer);
    callback(*answer);
}

Routine AccountCommands::SendVersionCheck(Answered<ProtocolVersionCheckResponse> callback)
{
    return Send(ProtocolVersionCheckRequest(), {.Ended = std::move(callback)});
}

// The first call brings a confirmation, the second turns it into an account, always the same one. It is kept on the
// device until the login, so that an app that ended in between goes on with it and leaves no second account behind.
Routine AccountCommands::RegisterUserV2(Text confirm, Answered<ProtocolRegisterUserV2Response> callback)
{
    const Text begun = Config::Prefs().GetString(RegistrationKey());
    if (confirm.empty() && !begun.empty())
    {
        const auto answer = MakeRef<ProtocolRegisterUserV2Response>();
        answer->ResCode = int32_t(SystemResCode::Success);
        answer->Confirm = begun;
        callback(answer);
        co_return;
    }
    KeepRegistration(confirm);
    ProtocolRegisterUserV2Request request;
    request.Confirm = std::move(confirm);
    request.Platform = Platform;
    const auto refuse = [](const Ref<ProtocolRegisterUserV2Response>& answer)
    {
        if (!IsSuccess(answer))
            KeepRegistration({});
    };
    co_yield Send(std::move(request), {.Store = {Always, refuse}, .Ended = std::move(callback)});
}

Routine AccountCommands::SendLogin(Answered<ProtocolCmdLoginResponse> callback)
{
    ProtocolCmdLoginRequest request;
    request.AccountId = NetworkManager::AccountId;
    request.Uuid = NetworkManager::Uuid;
    request.SecureId = ComputeSecureId(NetworkManager::AccountId);
    request.Platform = Platform;
    request.Language = int32_t(GameSetting::Lang);
    request.DeviceModel = AppFacts::DeviceModel();
    request.OsVersion = AppFacts::OperatingSystem();
    request.GraphicsDeviceName = AppFacts::GraphicsDevice();
    const auto enter = [this, callback](const Ref<ProtocolCmdLoginResponse>& login)
    {
        if (login && !login->Messages.IsAbsent())
            _loginMessageInfoList = login->Messages;
        if (login && login->Ban <= 0 && IsSuccess(login))
        {
            NetworkManager::UserId = login->UserId;
            NetworkManager::FriendCode = login->FriendCode;
            NetworkManager::SessionId = login->SessionId;
            KeepRegistration({});
            IsLogin = true;
            LastLoginServerTime = login->ServerTime;
        }
        callback(login);
    };
    return Send(std::move(request), {.Ended = {this, enter}});
}

Routine AccountCommands::SendGetServerTime(Answered<ProtocolCmdResponse> callback)
{
    return SendGetServerTime(&_webApi, std::move(callback));
}

Routine AccountCommands::SendGetServerTime(Handle<WebApi> webApi, Answered<ProtocolCmdResponse> callback)
{
    return webApi ? webApi->Post(ProtocolCmdRequest(), std::move(callback)) : Routine();
}

// ---- the account

Routine AccountCommands::SendTransferRequest(
    Text transferId, Text password, Answered<ProtocolCmdTransferResponse> callback)
{
    ProtocolCmdTransferRequest request;
    request.TransferId = std::move(transferId);
    request.Password = std::move(password);
    request.IsAgree = 1;
    request.Platform = Platform;
    return Send(std::move(request), {.Told = std::move(callback)});
}

Routine AccountCommands::SendRegisterTransferPasswordRequest(
    Text password, Answered<ProtocolCmdRegisterTransferPasswordResponse> callback)
{
    return Send(
        WithProof<ProtocolCmdRegisterTransferPasswordRequest>(std::move(password)), {.Told = std::move(callback)});
}

Routine AccountCommands::SendAccountDeleteRequest(Text password, Answered<ProtocolCmdAccountDeleteResponse> callback)
{
    return Send(WithProof<ProtocolCmdAccountDeleteRequest>(std::move(password)), {.Told = std::move(callback)});
}

// ---- the player

Routine AccountCommands::SendGetUserData(Callback<void(bool isSuccess)> callback)
{
    const auto store = [this, callback](const Ref<ProtocolUserPlayerDataResponse>& answer)
    {
        const bool isWhole = IsSuccess(answer) && answer->UserData;
        if (isWhole)
        {
            if (answer->UserData->Profile && answer->UserData->Profile->LastLoginTime != Time())
                LastLoginServerTime = answer->UserData->Profile->LastLoginTime;
            _loginBonusData = answer->LoginBonusDataList;
            ReplaceUserData(answer->UserData);
        }
        callback(isWhole);
    };
    return Send(ProtocolUserPlayerDataRequest(), {.Told = {this, store}});
}

Routine AccountCommands::SendPrologueStep(
    ProtocolUpdatePrologueStepRequest request, Answered<ProtocolUpdatePrologueStepResponse> callback)
{
    return Send(std::move(request), {.Told = std::move(callback)});
}

List<Ref<LoginMessageInfo>> AccountCommands::GetLoginMessageInfoList(UserMessageTypeEnum type) const
{
    auto found = List<Ref<LoginMessageInfo>>::Empty();
    std::ranges::copy_if(_loginMessageInfoList, std::back_inserter(found),
        [type](const auto& message) { return message && message->MessageType == type && !message->Message.empty(); });
    return found;
}

Routine AccountCommands::SendUserReadLoginMessage(
    List<Ref<LoginMessageInfo>> readMsgInfoList, Answered<ProtocolUserReadLoginMessageResponse> callback)
{
    ProtocolUserReadLoginMessageRequest request;
    request.ReadLoginMessageInfos = List<Ref<LoginMessageInfo>>::Empty();
    std::ranges::copy_if(readMsgInfoList, std::back_inserter(request.ReadLoginMessageInfos),
        [](const auto& message) { return message && message->MessageType == UserMessageTypeEnum::Gm; });
    const auto store = [this](const Ref<ProtocolUserReadLoginMessageResponse>& answer)
    {
        if (!answer->AllLoginMessageInfos.IsAbsent())
            _loginMessageInfoList = answer->AllLoginMessageInfos;
    };
    return Send(std::move(request), {.Store = {this, store}, .Told = std::move(callback)});
}

Routine AccountCommands::SendSetProfileData(Ref<ProfileData> profileData, Answered<ProtocolSetProfileResponse> callback)
{
    ProtocolSetProfileRequest request;
    request.ProfileData = std::move(profileData);
    return Send(std::move(request), {.Ended = std::move(callback)});
}

Routine AccountCommands::SendSetPublicFavoriteStyle(
    int64_t styleId, int64_t imageId, List<int64_t> imageIds, Answered<ProtocolSetProfileResponse> callback)
{
    ProtocolSetProfileRequest request;
    request.ProfileData = User().Profile ? MakeRef<ProfileData>(*User().Profile.get()) : MakeRef<ProfileData>();
    request.ProfileData->PublicFavoriteStyle = styleId;
    request.ProfileData->PublicFavoriteStyleImage = imageId;
    request.MstPlayerImageIds = std::move(imageIds);
    return Send(std::move(request), {.Ended = std::move(callback)});
}

Routine AccountCommands::SendTwitterCancelCooperation(Answered<ProtocolTwitterCancelCooperationResponse> callback)
{
    return Send(ProtocolTwitterCancelCooperationRequest(), {.Ended = std::move(callback)});
}

void AccountCommands::SetTwitterAccount(const Text& account)
{
    if (User().Profile)
        User().Profile->TwitterAccount = account;
}

Routine AccountCommands::SendGetProfileDisplayData(int64_t targetUserId, Answered<ProfileDisplayData> callback)
{
    ProtocolUserGetDisplayDataCacheRequest request;
    request.TargetUserId = targetUserId;
    const auto read = [callback](const Ref<ProtocolUserGetDisplayDataCacheResponse>& answer)
    {
        Ref<ProfileDisplayData> profile;
        callback(answer && Unpack(answer->SerializedProfileDisplayData, profile) ? profile : nullptr);
    };
    return Send(std::move(request), {.Ended = {Always, read}});
}

} // namespace App
