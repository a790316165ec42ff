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

    AnswerTo<ProtocolVersionCheckRequest> SendHealthCheck(Handle<WebApi> webApi);
    AnswerTo<ProtocolVersionCheckRequest> SendVersionCheck();
    AnswerTo<ProtocolRegisterUserV2Request> RegisterUserV2(Text confirm);
    AnswerTo<ProtocolCmdLoginRequest> SendLogin();
    // Each answer sets the server's clock anew; these ask for nothing else.
    AnswerTo<ProtocolCmdRequest> SendGetServerTime();
    AnswerTo<ProtocolCmdRequest> SendGetServerTime(Handle<WebApi> webApi);

    // ---- the account

    // `store` hears of the answer even when nobody waits for it any more.
    AnswerTo<ProtocolCmdTransferRequest> SendTransferRequest(
        Text transferId, Text password, Answered<ProtocolCmdTransferResponse> store = {});
    AnswerTo<ProtocolCmdRegisterTransferPasswordRequest> SendRegisterTransferPasswordRequest(Text password);
    AnswerTo<ProtocolCmdAccountDeleteRequest> SendAccountDeleteRequest(Text password);

    // ---- the player

    Reply<bool> SendGetUserData(); // whether they have come
    const List<Ref<Shared::LoginBonusData>>& LoginBonusData() const { return _loginBonusData; }
    void ClearLoginBonusData() { _loginBonusData = {}; } // they were shown
    AnswerTo<ProtocolUpdatePrologueStepRequest> SendPrologueStep(ProtocolUpdatePrologueStepRequest request);

    // Messages that came with the login, in its order, without empty ones. Reading tells the server of the operators'.
    List<Ref<LoginMessageInfo>> GetLoginMessageInfoList(UserMessageTypeEnum type) const;
    AnswerTo<ProtocolUserReadLoginMessageRequest> SendUserReadLoginMessage(List<Ref<LoginMessageInfo>> readMsgInfoList);

    AnswerTo<ProtocolSetProfileRequest> SendSetProfileData(Ref<ProfileData> profileData);
    AnswerTo<ProtocolSetProfileRequest> SendSetPublicFavoriteStyle(
        int64_t styleId, int64_t imageId, List<int64_t> imageIds);
    AnswerTo<ProtocolTwitterCancelCooperationRequest> SendTwitterCancelCooperation();
    void SetTwitterAccount(const Text& account); // here alone
    Reply<Ref<ProfileDisplayData>> SendGetProfileDisplayData(int64_t targetUserId); // of anybody

protected:
    AccountCommands();

private:
    List<Ref<LoginMessageInfo>> _loginMessageInfoList = List<Ref<LoginMessageInfo>>::Empty();
    List<Ref<Shared::LoginBonusData>> _loginBonusData;
};

} // namespace App
