/*
 * Sends the commands around an account: version check, registration, login, transfer, deletion,
 * and the player's data and profile. Registration leads to the login, which fills the ids of the
 * session in NetworkManager and sets IsLogin; SendGetUserData then replaces the user data. A
 * confirmation in the preferences ties registration and login together across restarts. Login
 * messages and login bonus data are kept here until the work data is cleared. Most methods just
 * fill a request and hand it to Ask, while store callbacks put what the answer brings into place.
 */
#include "hub/session/AccountCommands.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "engine/Platform.hpp"
#include "hub/TellRefusal.hpp"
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

// The environment's name is part of the key, so a registration begun in one environment isn't
// continued in another.
Text RegistrationKey() { return NetworkManager::SaveEnvName + ".Registration"; }

// An empty text stands for no registration under way. Saving at once makes the change outlast an
// app that ends right afterwards.
void KeepRegistration(const Text& confirm)
{
    Config::Prefs().SetString(RegistrationKey(), confirm);
    Config::Prefs().Save();
}

// Who asks has the account's three ids and knows its password.
template <class Request>
Request WithProof(Text password)
{
    // Works for any request with these four fields. The account id itself isn't set, only the
    // secure id computed from it.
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
    // Both belong to the player who was logged in and must not show up for the next one.
    _onClearWorkData.Add({this, [this]
        {
            _loginMessageInfoList.clear();
            _loginBonusData = {};
        }});
}

// ---- before the login

AnswerTo<ProtocolVersionCheckRequest> AccountCommands::SendHealthCheck(Handle<WebApi> webApi)
{
    return webApi->PostParallel(ProtocolVersionCheckRequest());
}

AnswerTo<ProtocolVersionCheckRequest> AccountCommands::SendVersionCheck() { return Ask(ProtocolVersionCheckRequest()); }

// The first call brings a confirmation, the second turns it into an account, always the same one. It is kept on the
// device until the login, so that an app that ended in between goes on with it and leaves no second account behind.
AnswerTo<ProtocolRegisterUserV2Request> AccountCommands::RegisterUserV2(Text confirm)
{
    const Text begun = Config::Prefs().GetString(RegistrationKey());
    // An empty confirmation means the first call. If one was kept earlier, it is handed out as a
    // successful answer without asking the server, and the caller goes on to the second call as
    // usual.
    if (confirm.empty() && !begun.empty())
    {
        const auto answer = MakeRef<ProtocolRegisterUserV2Response>();
        answer->ResCode = int32_t(SystemResCode::Success);
        answer->Confirm = begun;
        return answer;
    }
    // Kept before the request leaves, so that it is still there if the app ends while waiting. On
    // a first call this writes an empty text.
    KeepRegistration(confirm);
    ProtocolRegisterUserV2Request request;
    request.Confirm = std::move(confirm);
    request.Platform = Platform;
    const auto refuse = [](const Ref<ProtocolRegisterUserV2Response>& answer)
    {
        // A refused confirmation must go, or each later first call would be handed the same one
        // again.
        if (!IsSuccess(answer))
            KeepRegistration({});
    };
    return Ask(std::move(request), {.Store = {Always, refuse}});
}

AnswerTo<ProtocolCmdLoginRequest> AccountCommands::SendLogin()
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
    const auto login = co_await Ask(std::move(request));
    // Taken before success is checked, so that a banned or refused player can still be shown the
    // messages. An absent list leaves the earlier one in place.
    if (login && !login->Messages.IsAbsent())
        _loginMessageInfoList = login->Messages;
    // Only a successful login without a ban changes the session. In all other cases the ids and
    // IsLogin stay as they were, and the caller has to look at the returned answer.
    if (login && login->Ban <= 0 && IsSuccess(login))
    {
        NetworkManager::UserId = login->UserId;
        NetworkManager::FriendCode = login->FriendCode;
        NetworkManager::SessionId = login->SessionId;
        // The account is in use now, so the next registration may begin anew.
        KeepRegistration({});
        IsLogin = true;
        LastLoginServerTime = login->ServerTime;
    }
    co_return login;
}

AnswerTo<ProtocolCmdRequest> AccountCommands::SendGetServerTime() { return SendGetServerTime(&_webApi); }

AnswerTo<ProtocolCmdRequest> AccountCommands::SendGetServerTime(Handle<WebApi> webApi)
{
    // Without a WebApi nothing is sent and the caller gets nullptr.
    if (!webApi)
        return nullptr;
    return webApi->Post(ProtocolCmdRequest());
}

// ---- the account

AnswerTo<ProtocolCmdTransferRequest> AccountCommands::SendTransferRequest(
    Text transferId, Text password, Answered<ProtocolCmdTransferResponse> store)
{
    ProtocolCmdTransferRequest request;
    request.TransferId = std::move(transferId);
    request.Password = std::move(password);
    request.IsAgree = 1;
    request.Platform = Platform;
    // The caller decides what happens with the transferred account; nothing from the answer is
    // stored here.
    return Ask(std::move(request), {.Store = std::move(store)});
}

AnswerTo<ProtocolCmdRegisterTransferPasswordRequest> AccountCommands::SendRegisterTransferPasswordRequest(Text password)
{
    return Ask(WithProof<ProtocolCmdRegisterTransferPasswordRequest>(std::move(password)));
}

AnswerTo<ProtocolCmdAccountDeleteRequest> AccountCommands::SendAccountDeleteRequest(Text password)
{
    return Ask(WithProof<ProtocolCmdAccountDeleteRequest>(std::move(password)));
}

// ---- the player

Reply<bool> AccountCommands::SendGetUserData()
{
    // Success alone isn't enough: an answer without UserData would leave nothing to play with. The
    // same test guards the storing and gives the result.
    const auto isWhole = [](const Ref<ProtocolUserPlayerDataResponse>& answer)
    { return IsSuccess(answer) && answer->UserData; };
    const auto store = [this, isWhole](const Ref<ProtocolUserPlayerDataResponse>& answer)
    {
        if (!isWhole(answer))
            return;
        // A time that was never set equals Time() and must not overwrite the one from the login.
        if (answer->UserData->Profile && answer->UserData->Profile->LastLoginTime != Time())
            LastLoginServerTime = answer->UserData->Profile->LastLoginTime;
        _loginBonusData = answer->LoginBonusDataList;
        try
        {
            ReplaceUserData(answer->UserData);
        }
        catch (const std::exception& error)
        {
            Log::Error("hub", "the player's data can't be used: ", error.what());
            answer->UserData = nullptr; // whoever waits hears that there are none
        }
    };
    // Tests again after the store has run, so data that ReplaceUserData threw on, and that were
    // then dropped from the answer, give false.
    co_return isWhole(co_await Ask(ProtocolUserPlayerDataRequest(), {.Store = {this, store}}));
}

AnswerTo<ProtocolUpdatePrologueStepRequest> AccountCommands::SendPrologueStep(ProtocolUpdatePrologueStepRequest request)
{
    return Ask(std::move(request));
}

List<Ref<LoginMessageInfo>> AccountCommands::GetLoginMessageInfoList(UserMessageTypeEnum type) const
{
    auto found = List<Ref<LoginMessageInfo>>::Empty();
    // Skips null entries and messages without text, so the caller can show each one found. The
    // result is a new list, and the kept one stays whole.
    std::ranges::copy_if(_loginMessageInfoList, std::back_inserter(found),
        [type](const auto& message) { return message && message->MessageType == type && !message->Message.empty(); });
    return found;
}

AnswerTo<ProtocolUserReadLoginMessageRequest> AccountCommands::SendUserReadLoginMessage(
    List<Ref<LoginMessageInfo>> readMsgInfoList)
{
    ProtocolUserReadLoginMessageRequest request;
    request.ReadLoginMessageInfos = List<Ref<LoginMessageInfo>>::Empty();
    // Only messages of type Gm are reported as read; others in the list are left out without
    // notice, and the request may go out with an empty list.
    std::ranges::copy_if(readMsgInfoList, std::back_inserter(request.ReadLoginMessageInfos),
        [](const auto& message) { return message && message->MessageType == UserMessageTypeEnum::Gm; });
    const auto store = [this](const Ref<ProtocolUserReadLoginMessageResponse>& answer)
    {
        // The server's list replaces the kept one as a whole. If it is absent, the messages stay
        // as they are.
        if (!answer->AllLoginMessageInfos.IsAbsent())
            _loginMessageInfoList = answer->AllLoginMessageInfos;
    };
    return Ask(std::move(request), {.Store = {this, store}});
}

AnswerTo<ProtocolSetProfileRequest> AccountCommands::SendSetProfileData(Ref<ProfileData> profileData)
{
    ProtocolSetProfileRequest request;
    request.ProfileData = std::move(profileData);
    return Ask(std::move(request));
}

AnswerTo<ProtocolSetProfileRequest> AccountCommands::SendSetPublicFavoriteStyle(
    int64_t styleId, int64_t imageId, List<int64_t> imageIds)
{
    ProtocolSetProfileRequest request;
    // Works on a copy, so the live profile doesn't show the new favourite merely because it was
    // asked for. Without a profile an empty one is sent with just these two fields set.
    request.ProfileData = User().Profile ? MakeRef<ProfileData>(*User().Profile) : MakeRef<ProfileData>();
    request.ProfileData->PublicFavoriteStyle = styleId;
    request.ProfileData->PublicFavoriteStyleImage = imageId;
    request.MstPlayerImageIds = std::move(imageIds);
    return Ask(std::move(request));
}

AnswerTo<ProtocolTwitterCancelCooperationRequest> AccountCommands::SendTwitterCancelCooperation()
{
    return Ask(ProtocolTwitterCancelCooperationRequest());
}

void AccountCommands::SetTwitterAccount(const Text& account)
{
    if (!User().Profile)
        return;
    // The profile is copied, changed and then swapped in, so whoever holds the old Ref doesn't see
    // it change underneath. This is local only and sends nothing.
    const auto profile = MakeRef<ProfileData>(*User().Profile);
    profile->TwitterAccount = account;
    LiveUser().Profile = profile;
}

Reply<Ref<ProfileDisplayData>> AccountCommands::SendGetProfileDisplayData(int64_t targetUserId)
{
    ProtocolUserGetDisplayDataCacheRequest request;
    request.TargetUserId = targetUserId;
    const auto answer = co_await Ask(std::move(request));
    co_yield TellRefusal(answer);
    Ref<ProfileDisplayData> profile;
    // Null covers both a missing answer and display data that can't be unpacked, so callers have a
    // single case to check.
    co_return answer&& Unpack(answer->SerializedProfileDisplayData, profile) ? profile : nullptr;
}

} // namespace App
