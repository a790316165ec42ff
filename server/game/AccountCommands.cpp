#include "data/rules/settings/MstPurchaseExtensions.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataMerge.hpp"
#include "net/protocol/Hash.hpp"
#include "net/protocol/SecureId.hpp"
#include "records/master/tutorial.hpp"
#include "records/protocol/account.hpp"
#include "records/user/profile.hpp"
#include "server/game/Events.hpp"
#include "server/game/GameServer.hpp"
#include "server/game/NewPlayer.hpp"
#include "server/game/People.hpp"

namespace Server
{

namespace
{

std::string Salted(const ServerAccount& account, std::string_view password)
{
    return ToHex(ComputeHash(HashAlgorithm::Sha256, password, account.AccountId));
}

bool IsPassword(const ServerAccount& account, std::string_view password)
{
    return !account.TransferPassword.empty() && account.TransferPassword == Salted(account, password);
}

// What only the device knows on which the account is, besides its session.
template <class Request>
bool KnowsIds(const Request& request, const ServerAccount& account)
{
    return request.TransferId == account.TransferId && request.Uuid == account.Uuid
        && request.SecureId == ComputeSecureId(account.AccountId);
}

void GetServerTime(Command&, const ProtocolCmdRequest&, ProtocolCmdResponse&) {}

template <class Response>
void TellAccount(const ServerAccount& account, Response& response)
{
    response.AccountId = account.AccountId;
    response.Uuid = account.Uuid;
    response.TransferId = account.TransferId;
    response.FriendCode = account.FriendCode;
    response.CreateTs = account.CreateTime;
}

void VersionCheck(Command& command, const ProtocolVersionCheckRequest&, ProtocolVersionCheckResponse& response)
{
    response.TosVersion = command.Game.NewPlayer().TosVersion;
}

// Sent twice: the second request returns the first answer's confirmation, so that a lost answer makes no account. The
// confirmation proves itself, so the server may have been started anew in between.
constexpr size_t ConfirmLength = 24;

bool IsConfirmation(std::string_view text)
{
    return text.size() > ConfirmLength && text.substr(ConfirmLength) == ComputeSecureId(text.substr(0, ConfirmLength));
}

void Register(Command& command, const ProtocolRegisterUserV2Request& request, ProtocolRegisterUserV2Response& response)
{
    GameServer& game = command.Game;
    if (request.Confirm.empty())
    {
        const std::string text = game.RandomText(ConfirmLength);
        response.Confirm = text + ComputeSecureId(text);
        return;
    }
    Ref<ServerAccount> account = game.Accounts().FindByConfirm(request.Confirm);
    if (!account)
    {
        if (!IsConfirmation(request.Confirm))
            return command.Refuse("no confirmation of this server");
        account = MakeNewPlayer(game);
        account->Confirm = request.Confirm;
        if (!game.Accounts().Save(account))
            throw NotSaved();
    }
    TellAccount(*account, response);
}

void Login(Command& command, const ProtocolCmdLoginRequest& request, ProtocolCmdLoginResponse& response)
{
    command.Game.Accounts().DeleteThoseDue(command.Now());
    const Ref<ServerAccount> known = command.Game.Accounts().FindByAccountId(request.AccountId);
    if (!known || known->Uuid != request.Uuid || ComputeSecureId(known->AccountId) != request.SecureId)
        return command.Refuse("nobody is known by these ids", int32_t(SystemResCode::PlayerUnknown));
    const auto account = Clone(known);
    account->Confirm = Text(); // its answer has arrived, and must not bring back whoever has moved away
    if (account->Token.empty())
        account->TransferPassword = Text(); // it has moved here
    const int64_t ban = std::max(account->Ban, command.Game.Fault().Ban);
    account->SessionId = ban > 0 ? Text() : Text(command.Game.RandomText(32));
    account->Token = command.Game.RandomText(16);
    account->DeleteTime = {}; // whoever comes back stays
    if (account->Run && account->Run->EventType > MstEventTypeEnum::Normal) // only quests can be gone on with
    {
        command.Account = account;
        ReturnPrice(command);
        account->Run = nullptr;
    }
    if (account->Run && !account->Run->DungeonId) // only with a dungeon the device knows what it has counted
        account->Run->Counted = nullptr;
    if (const auto player = command.Game.TakePlayer())
        MergeUserData(*account->UserData, *player);
    if (const Text& heroName = command.Game.HeroName(); !heroName.empty())
    {
        SetHeroName(*account->UserData->Profile, heroName);
        account->UserData->Profile->PrologueStep = MstPrologueStepEnum::Finish;
    }
    account->UserData->Profile->LastLoginTime = command.Now();
    if (account->Birthday != Time()) // since then the player may have grown older
        account->UserData->AgeData = MakeRef<AgeData>(AgeData{.Age = GetAge(account->Birthday, command.Now())});
    else if (!account->UserData->AgeData->Age) // nobody of that age plays: it was never told
        account->UserData->AgeData = MakeRef<AgeData>(AgeData{.Age = -1});
    if (!command.Game.Accounts().Save(account))
        throw NotSaved();

    TellAccount(*account, response);
    response.SessionId = account->SessionId;
    response.UserId = account->UserId;
    response.Ban = ban;
    response.Messages = command.Game.LoginMessages(*account);
    response.Token = account->Token;
}

// It has no end, nor is one told: it is for whoever has lost the device, however long ago it was written down. Nobody
// guesses it, as the number that belongs to it is a secret, too.
void RegisterTransferPassword(Command& command, const ProtocolCmdRegisterTransferPasswordRequest& request,
    ProtocolCmdRegisterTransferPasswordResponse&)
{
    ServerAccount& account = *command.Account;
    if (!KnowsIds(request, account) || request.Password.empty())
        return command.Refuse("other ids, or no password");
    account.TransferPassword = Salted(account, request.Password);
}

// The account moves to the device that knows its password; the old one is logged out. The password holds until the new
// one logs in: the answer may get lost, and then the device asks again.
void Transfer(Command& command, const ProtocolCmdTransferRequest& request, ProtocolCmdTransferResponse& response)
{
    command.Game.Accounts().DeleteThoseDue(command.Now());
    const Ref<ServerAccount> known = command.Game.Accounts().FindByTransferId(request.TransferId);
    if (!known || !IsPassword(*known, request.Password))
        return command.Refuse("another password, or none", int32_t(SystemResCode::TransferPasswordNoExist));
    const auto account = Clone(known);
    account->Uuid = command.Game.RandomText(32);
    account->SessionId = account->Token = Text();
    if (!command.Game.Accounts().Save(account))
        throw NotSaved();
    response.AccountId = account->AccountId;
    response.Uuid = account->Uuid;
    response.FriendCode = account->FriendCode;
}

void DeleteAccount(
    Command& command, const ProtocolCmdAccountDeleteRequest& request, ProtocolCmdAccountDeleteResponse& response)
{
    ServerAccount& account = *command.Account;
    if (account.TransferPassword.empty())
        return command.Refuse("there is no password", int32_t(SystemResCode::TransferPasswordNoExist));
    if (!KnowsIds(request, account) || !IsPassword(account, request.Password))
        return command.Refuse("other ids, or another password");
    account.DeleteTime = SharedAppTimeUtil(command.Now()).GetAccountDeleteTime();
    response.DeleteDateTime = account.DeleteTime;
}

void RegisterBirthday(
    Command& command, const ProtocolCmdRegisterBirthdayRequest& request, ProtocolCmdRegisterBirthdayResponse& response)
{
    response.Age = GetAge(request.Birthday, command.Now());
    if (response.Age < 0)
        return command.Refuse("born in the future");
    if (command.Account->Birthday != Time() && command.Account->Birthday != request.Birthday)
        return command.Refuse("born twice"); // how much may be spent in a month hangs on it
    command.Account->Birthday = request.Birthday;
    command.Account->UserData->AgeData = MakeRef<AgeData>(AgeData{.Age = response.Age});
}

} // namespace

void AddAccountCommands(GameServer& game)
{
    game.ForAnybody(GetServerTime, VersionCheck, Register, Login, Transfer);
    game.ForPlayers(RegisterTransferPassword, DeleteAccount, RegisterBirthday);
}

} // namespace Server
