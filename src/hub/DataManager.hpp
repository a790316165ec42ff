#pragma once
#include "core/SingletonComponent.hpp"
#include "net/api/WebApi.hpp"
#include "records/protocol/account.hpp"
#include "records/protocol/master_data.hpp"
#include "records/protocol/player.hpp"
#include "records/user/user_data.hpp"

namespace App
{

// The client's picture of the player, and every command to the game server. A command is a routine; its callback gets
// the answer, none when there was no answer:
//   co_yield DataManager::Instance()->SendLogin(answer);
class DataManager final : public SingletonComponent<DataManager>
{
public:
    template <class Response>
    using Answered = Callback<void(Ref<Response>)>;

    // ---- the player

    const UserData& User() const { return *_user.get(); } // blank before the login
    int64_t GetUserId() const { return _user->Profile ? _user->Profile->UserId : 0; }
    bool IsLogin = false;
    Time LastLoginServerTime;
    List<Ref<LoginMessageInfo>> GetLoginMessageInfoList(UserMessageTypeEnum type) const;
    const List<Ref<LoginBonusData>>& LoginBonusData() const { return _loginBonusData; }
    void ClearWorkData(); // all of it; the design data stay

    // What an answer tells of changes. The stored copy holds only what the server knows.
    void CheckUpdateUserData(const Ref<UserData>& update, bool overwrite = false);
    void RestoreUserData(); // forgets what was changed here alone
    Event<> OnMerged; // for what is worked out from the player's data

    // ---- commands

    Routine SendVersionCheck(Answered<ProtocolVersionCheckResponse> callback);
    Routine RegisterUserV2(Text confirm, Answered<ProtocolRegisterUserV2Response> callback);
    Routine SendLogin(Answered<ProtocolCmdLoginResponse> callback);
    Routine SendGetServerTime();
    Routine SendGetUserData(Callback<void(bool)> callback);

    // ---- design data

    Text MasterVersion; // a decimal number; empty before any were installed
    bool IsMasterReceived = false;
    bool IsNeedUpdateMasterData(const Text& target) const;
    // Installs the tables of that version; without one, of whatever version the server has.
    Routine UpdateMaster(Text targetVersion);

private:
    void OnSingletonAwake() override;
    void EachFrame() override;
    void PostProcessUserData();
    void InstallMaster(const ProtocolCmdMasterDataResponse& answer);

    WebApi _webApi;
    Ref<UserData> _user, _storedUser;
    List<Ref<LoginMessageInfo>> _loginMessageInfoList = List<Ref<LoginMessageInfo>>::Empty();
    List<Ref<Shared::LoginBonusData>> _loginBonusData;
};

} // namespace App
