#include "hub/DataManager.hpp"

#include "base/Log.hpp"
#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/Clone.hpp"
#include "data/user/CompareRecords.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "data/user/UserDataMerge.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/NetworkManager.hpp"
#include "net/protocol/SecureId.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "storage/GameSetting.hpp"
#include "storage/MasterdataManager.hpp"
#include "ui/BackKey.hpp"

#include <algorithm>
#include <charconv>

namespace App
{

HOVRA_COMPONENT(DataManager)

namespace
{

constexpr std::string_view MstDebugPrefix = "MstDebug"; // tables that no server delivers

int64_t ToLongMasterVersion(const Text& version) // -1 for anything but a decimal number
{
    int64_t number = -1;
    const char* end = version.data() + version.size();
    const auto [rest, error] = std::from_chars(version.data(), end, number);
    return error == std::errc() && rest == end && number >= 0 ? number : -1;
}

// Keeps the answer for whoever waits: it is told after the call has ended, with none when there was no answer.
template <class Response>
Routine Tell(Routine call, Answer<Ref<Response>> answer, Callback<void(Ref<Response>)> callback)
{
    co_yield std::move(call);
    callback(*answer);
}

} // namespace

void DataManager::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    const auto manager = MasterdataManager::Instance();
    for (const auto& loader : std::vector(manager->GetLoaders()))
        if (std::string_view(loader->Record.Name).starts_with(MstDebugPrefix))
            manager->RemoveLoader(loader->Record.Name);

    ApiHooks::MasterVersion = {this, [this] { return MasterVersion; }};
    ApiHooks::IsNeedUpdateMasterData = {this, &DataManager::IsNeedUpdateMasterData};
    ApiHooks::UpdateMaster = {this, &DataManager::UpdateMaster};
    CoreHooks::LastLoginServerTime = {this, [this] { return LastLoginServerTime; }};
    ClearWorkData();
}

void DataManager::EachFrame() { BackKey::Update(); }

// ---- the player

void DataManager::ClearWorkData()
{
    _user = MakeRef<UserData>();
    CreateBlank(*_user.get());
    _storedUser = nullptr;
    _loginMessageInfoList.clear();
    _loginBonusData = {};
    IsLogin = false;
    LastLoginServerTime = {};
}

List<Ref<LoginMessageInfo>> DataManager::GetLoginMessageInfoList(UserMessageTypeEnum type) const
{
    auto found = List<Ref<LoginMessageInfo>>::Empty();
    for (const auto& message : _loginMessageInfoList)
        if (message && message->MessageType == type && !message->Message.empty())
            found.push_back(message);
    return found;
}

void DataManager::CheckUpdateUserData(const Ref<UserData>& update, bool overwrite)
{
    if (!update)
        return;
    try
    {
        MergeUserData(*_user.get(), *update.get(), overwrite);
        if (_storedUser)
        {
            MergeUserData(*_storedUser.get(), *Clone(update).get(), overwrite);
            DeleteUserDataRecord(*_storedUser.get());
        }
    }
    catch (const std::exception& error)
    {
        Log::Error("hub", "the player's data could not be merged: ", error.what());
        ApiHooks::ReturnToTitle(Message::GetClientError(Message::ClientErrorCode::MergeUserDataFail));
        return;
    }
    PostProcessUserData();
}

void DataManager::RestoreUserData()
{
    if (!_storedUser)
        return;
    _user = Clone(_storedUser);
    PostProcessUserData();
}

void DataManager::PostProcessUserData()
{
    UserData& user = *_user.get();
    CreateBlank(user);
    for (const MstPartyNoEnum no : GetNormalPartyNos())
        if (std::ranges::none_of(user.PartyExtras, [no](const auto& extra) { return extra->PartyNo == int32_t(no); }))
            user.PartyExtras.push_back(MakeRef<PartyExtraData>(PartyExtraData{.PartyNo = int32_t(no)}));
    const auto inOrder = [](const auto& a, const auto& b) { return CompareTo(*a.get(), *b.get()) < 0; };
    std::ranges::stable_sort(user.PartyCharas, inOrder);
    std::ranges::stable_sort(user.PartyExtras, inOrder);
    CalcPlayerStyle::Setting(MasterdataAccessor::Instance(), user, TimeUtil::ServerTime()); // settles the styles' state
    DeleteUserDataRecord(user);

    if (user.Profile && user.Profile->OptionData)
    {
        GameSetting::SetOptionData(user.Profile->OptionData);
        GameSetting::ApplyGraphicSpec();
        GameSetting::ApplyVolume();
    }
    OnMerged();
}

// ---- commands

Routine DataManager::SendVersionCheck(Answered<ProtocolVersionCheckResponse> callback)
{
    const Answer<Ref<ProtocolVersionCheckResponse>> answer;
    return Tell(_webApi.Post(ProtocolVersionCheckRequest(), answer), answer, std::move(callback));
}

Routine DataManager::RegisterUserV2(Text confirm, Answered<ProtocolRegisterUserV2Response> callback)
{
    ProtocolRegisterUserV2Request request;
    request.Confirm = std::move(confirm);
    request.Platform = int32_t(PlatformType::Android);
    const Answer<Ref<ProtocolRegisterUserV2Response>> answer;
    return Tell(_webApi.Post(std::move(request), answer), answer, std::move(callback));
}

Routine DataManager::SendLogin(Answered<ProtocolCmdLoginResponse> callback)
{
    ProtocolCmdLoginRequest request;
    request.AccountId = NetworkManager::AccountId;
    request.Uuid = NetworkManager::Uuid;
    request.SecureId = ComputeSecureId(NetworkManager::AccountId);
    request.Platform = int32_t(PlatformType::Android);
    request.Language = int32_t(GameSetting::Lang);
    request.DeviceModel = AppFacts::DeviceModel();
    request.OsVersion = AppFacts::OperatingSystem();
    request.GraphicsDeviceName = AppFacts::GraphicsDevice();
    const Answer<Ref<ProtocolCmdLoginResponse>> answer;
    co_yield _webApi.Post(std::move(request), answer);

    if (const ProtocolCmdLoginResponse* login = *answer)
    {
        if (!login->Messages.IsAbsent())
            _loginMessageInfoList = login->Messages;
        if (login->Ban <= 0 && login->ResCode == int32_t(SystemResCode::Success))
        {
            NetworkManager::UserId = login->UserId;
            NetworkManager::FriendCode = login->FriendCode;
            NetworkManager::SessionId = login->SessionId;
            IsLogin = true;
            LastLoginServerTime = login->ServerTime;
        }
    }
    callback(*answer);
}

Routine DataManager::SendGetServerTime() { return _webApi.Post(ProtocolCmdRequest(), {}); }

Routine DataManager::SendGetUserData(Callback<void(bool)> callback)
{
    const auto store = [this, callback](const Ref<ProtocolUserPlayerDataResponse>& answer)
    {
        const bool isSuccess = answer->ResCode == int32_t(SystemResCode::Success) && answer->UserData;
        if (isSuccess)
        {
            _user = answer->UserData;
            _storedUser = Clone(_user);
            DeleteUserDataRecord(*_storedUser.get());
            if (_user->Profile && _user->Profile->LastLoginTime != Time())
                LastLoginServerTime = _user->Profile->LastLoginTime;
            PostProcessUserData();
            _loginBonusData = answer->LoginBonusDataList;
        }
        callback(isSuccess);
    };
    return _webApi.Post(ProtocolUserPlayerDataRequest(), {this, store});
}

// ---- design data

bool DataManager::IsNeedUpdateMasterData(const Text& target) const
{
    return ToLongMasterVersion(target) >= 0 && ToLongMasterVersion(MasterVersion) < ToLongMasterVersion(target);
}

Routine DataManager::UpdateMaster(Text targetVersion)
{
    const auto manager = MasterdataManager::Instance();
    while (manager->IsBusy())
        co_yield Frame{};

    const Answer<Ref<ProtocolCmdMasterHashResponse>> hashes;
    co_yield _webApi.PostParallel(ProtocolCmdMasterHashRequest(), hashes);
    if (!*hashes)
        co_return;
    const Text version = (*hashes)->MasterVersion;
    if (!targetVersion.empty() && ToLongMasterVersion(targetVersion) != ToLongMasterVersion(version))
        co_return; // the next answer asks for the newer one
    ProtocolCmdMasterDataRequest request;
    request.NameList = manager->CheckUpdate((*hashes)->MasterHashList);
    if (request.NameList.empty())
    {
        MasterVersion = version;
        IsMasterReceived = true;
        co_return;
    }
    const Answer<Ref<ProtocolCmdMasterDataResponse>> tables;
    co_yield _webApi.PostParallel(std::move(request), tables);
    if (*tables && (*tables)->ResCode == int32_t(SystemResCode::Success) && (*tables)->MasterVersion == version)
        InstallMaster(*(*tables).get());
}

void DataManager::InstallMaster(const ProtocolCmdMasterDataResponse& answer)
{
    const auto manager = MasterdataManager::Instance();
    if (!manager->Set(answer.MasterTableCollection))
    {
        ApiHooks::ReturnToTitle(Message::Get(MstMessageTypeEnum::MsgLoadMasterDataError));
        return;
    }
    MasterVersion = answer.MasterVersion;
    IsMasterReceived = true;
    manager->SaveCache();
}

} // namespace App
