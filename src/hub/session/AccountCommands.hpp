#pragma once
#include "hub/HubBase.hpp"
#include "records/protocol/account.hpp"
#include "records/protocol/player.hpp"
#include "records/protocol/sns.hpp"

namespace App
{

// The account, the login and the player's profile.
class AccountCommands : public virtual HubBase
{
public:
    // ---- before the login

    Routine SendHealthCheck(Handle<WebApi> webApi, Answered<ProtocolVersionCheckResponse> callback);
    Routine SendVersionCheck(Answered<ProtocolVersionCheckResponse> callback);
    Routine RegisterUserV2(Text confirm, Answered<ProtocolRegisterUserV2Response> callback);
    Routine SendLogin(Answered<ProtocolCmdLoginResponse> callback);
    // Each answer sets the server's clock anew; these ask for nothing else. They are silent when there is no answer.
    Routine SendGetServerTime(Answered<ProtocolCmdResponse> callback = {});
    Routine SendGetServerTime(Handle<WebApi> webApi, Answered<ProtocolCmdResponse> callback);

    // ---- the account; silent without an answer

    Routine SendTransferRequest(Text transferId, Text password, Answered<ProtocolCmdTransferResponse> callback);
    Routine SendRegisterTransferPasswordRequest(
        Text password, Answered<ProtocolCmdRegisterTransferPasswordResponse> callback);
    Routine SendAccountDeleteRequest(Text password, Answered<ProtocolCmdAccountDeleteResponse> callback);

    // ---- the player

    Routine SendGetUserData(Callback<void(bool isSuccess)> callback); // silent without an answer
    const List<Ref<Shared::LoginBonusData>>& LoginBonusData() const { return _loginBonusData; }
    void ClearLoginBonusData() { _loginBonusData = {}; } // they were shown
    Routine SendPrologueStep(
        ProtocolUpdatePrologueStepRequest request, Answered<ProtocolUpdatePrologueStepResponse> callback);

    // Messages that came with the login, in its order, without empty ones. Reading tells the server of the operators'.
    List<Ref<LoginMessageInfo>> GetLoginMessageInfoList(UserMessageTypeEnum type) const;
    Routine SendUserReadLoginMessage(
        List<Ref<LoginMessageInfo>> readMsgInfoList, Answered<ProtocolUserReadLoginMessageResponse> callback);

    Routine SendSetProfileData(Ref<ProfileData> profileData, Answered<ProtocolSetProfileResponse> callback);
    Routine SendSetPublicFavoriteStyle(
        int64_t styleId, int64_t imageId, List<int64_t> imageIds, Answered<ProtocolSetProfileResponse> callback);
    Routine SendTwitterCancelCooperation(Answered<ProtocolTwitterCancelCooperationResponse> callback);
    void SetTwitterAccount(const Text& account); // here alone
    Routine SendGetProfileDisplayData(int64_t targetUserId, Answered<ProfileDisplayData> callback); // of anybody

protected:
    AccountCommands();

private:
    List<Ref<LoginMessageInfo>> _loginMessageInfoList = List<Ref<LoginMessageInfo>>::Empty();
    List<Ref<Shared::LoginBonusData>> _loginBonusData;
};

} // namespace App
