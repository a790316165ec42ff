/*
 * Sends commands to the game server and judges the answers. Call waits its turn if the command is
 * ordered, then starts Exchange on Http2Manager, which fills in the common fields, sends through
 * Http2Client and at last runs the callback. CheckResponse works inside that call and sets its
 * verdict. The calls share the list of busy paths, the mark of the ordered call under way and the
 * token, which each answer may renew for the next request.
 */
#include "net/api/WebApi.hpp"

#include "base/Codec.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "engine/Clock.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/api/Connecting.hpp"
#include "net/Http2Manager.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "records/protocol/account.hpp"
#include "records/protocol/base.hpp"
#include "records/protocol/master_data.hpp"
#include "storage/GameSetting.hpp"

#include <algorithm>

namespace App
{

namespace
{

// The body may be anything. If it isn't the expected JSON, or has no text in the player's
// language, the game's own message is used; every language but Japanese looks for "en".
std::string MaintenanceText(const std::string& body)
{
    Ref<MaintenanceMassages> notice;
    if (Shared::FromJson(body, notice) && notice)
        for (const auto& message : notice->Messages)
            if (message && message->Lang == (GameSetting::Lang == LanguageType::Japanese ? "ja" : "en")
                && !message->Msg.empty())
                return message->Msg;
    return Message::GetByResCode(SystemResCode::MaintenanceNow);
}

} // namespace

void WebApi::ForceBusyStatusClear()
{
    if (const auto manager = Http2Manager::Instance())
        manager->StopRoutines(); // those of calls that led back to the title never end
    _busyApiPathList.clear();
    // Ordered calls wait for this to be 0, so a mark left by a stopped call would hold them up for
    // ever.
    _orderBusy = 0;
}

void WebApi::FillCommonFields(ProtocolCmdRequest& request) const
{
    request.Timestamp = Clock::ToLocal(Clock::UtcNow());
    request.UserId = NetworkManager::UserId;
    request.SessionId = NetworkManager::SessionId;
    request.Token = _requestToken;
    // Before there are design data the field is left as it is.
    if (const Text version = ApiHooks::MasterVersion(); !version.empty())
        request.ClientMasterVersion = version;
}

// A call, from its request to its end. However it ends, the next one must go out.
struct WebApi::Outgoing
{
    // Runs when the last Ref goes, so also after an early co_return.
    ~Outgoing()
    {
        SetShown(false);
        // Frees only its own place. If the marks were cleared and call 4 has begun, the late end
        // of call 3 leaves the 4 alone. Order 0 means that the call never took a place.
        if (Order && _orderBusy == Order)
            _orderBusy = 0;
        // Takes out one entry, since the same path may be under way more than once.
        if (const auto busy = std::ranges::find(_busyApiPathList, Path); busy != _busyApiPathList.end())
            _busyApiPathList.erase(busy);
    }
    void SetShown(bool isShown)
    {
        const auto connecting = Connecting::Instance();
        // Leaves when nothing changes. Exchange hides and the destructor hides again; all calls of
        // one WebApi block touches as the same owner, so a second release would take away another
        // call's block.
        if (std::exchange(IsShown, isShown) == isShown || !connecting)
            return;
        if (How.ShowsIcon)
            connecting->SetDispIcon(isShown);
        if (How.BlocksTouches)
            connecting->SetTouchBlock(isShown, Owner);
    }
    static Routine Exchange(
        Ref<Outgoing> way, Handle<WebApi> api, ProtocolCmd request, Erased callback, Answer<bool> isOver);

    const WebApi* Owner;
    std::string_view Path;
    Manner How;
    int Order;
    bool IsShown = false;
};

Routine WebApi::Call(ProtocolCmd request, Erased callback, Manner manner)
{
    LatestMaintenanceFlag = false;
    _busyApiPathList.push_back(request.Info->Path);
    auto way = MakeRef<Outgoing>(this, request.Info->Path, manner, manner.IsOrdered ? ++_lastOrder : 0);
    while (way->Order && _orderBusy)
        co_yield Frame{};
    // Nothing yields between the end of the wait and this line, so two waiting calls can't both
    // find the place free.
    if (way->Order)
        _orderBusy = way->Order;
    // Whoever asks may be gone before the answer comes. It is heard all the same: the next call needs its token.
    const Answer<bool> isOver;
    // The Ref moves into Exchange, so the place is freed when the exchange ends, even if this
    // routine was stopped long before.
    Http2Manager::Instance()->Run(Outgoing::Exchange(std::move(way), this, std::move(request), callback, isOver));
    while (!*isOver)
        co_yield Frame{};
}

Routine WebApi::Outgoing::Exchange(
    Ref<Outgoing> way, Handle<WebApi> api, ProtocolCmd request, Erased callback, Answer<bool> isOver)
{
    way->SetShown(true);
    // Filled in only after the wait for its turn, because the ordered call before it may have
    // brought a new token.
    if (const auto common = request.As<ProtocolCmdRequest>())
        api->FillCommonFields(*common);
    const auto call = MakeRef<Http2Client>(request, *way->How.Response,
        api->SubNetworkGroup ? NetworkManager::SubNetworkGroup() : NetworkManager::MainNetworkGroup(),
        Http2Client::Check{api.operator->(), &WebApi::CheckResponse});
    co_yield call->SendRequest();

    way->SetShown(false);
    *isOver = true;
    // The WebApi may have gone during the wait, so its handle is tested again. An accepted call
    // can still have no answer, as with IgnoreErrorCheck.
    if (!api || !call->HasSucceeded() || !call->Response.Info)
        co_return;
    const auto common = call->Response.As<ProtocolCmdResponse>();
    // An answer without a token leaves the last one in use.
    if (common && !common->Token.empty())
        api->_requestToken = common->Token;
    // No yield lies between setting isOver and this, so the callback has run before Call goes on.
    // The order is still held here: an ordered call begun in the callback waits until this routine
    // has ended.
    callback(call->Response);
}

Routine WebApi::CheckResponse(Handle<Http2Client> call)
{
    LatestMaintenanceFlag = false;
    // What is neither readable nor MessagePack is taken for a maintenance notice. MessagePack that
    // couldn't be unpacked is not: it finds no answer further down and aborts the call.
    if (!call->Response.Info && !call->IsMessagePack())
    {
        // A version check may be answered with another server's address, in JSON.
        Ref<ProtocolVersionCheckResponse> redirection;
        if (call->Request().As<ProtocolVersionCheckRequest>() && Shared::FromJson(call->RawResponse(), redirection)
            && redirection && redirection->ResCode == int32_t(SystemResCode::ServerRedirection))
            call->Response = {FindMessage(RecordOf<ProtocolVersionCheckResponse>::Info), redirection};
        else
            LatestMaintenanceFlag = true;
    }
    if (IgnoreErrorCheck)
    {
        // Accepted whatever came, without dialogs; LatestMaintenanceFlag still tells the caller
        // about maintenance.
        call->Accept();
        co_return;
    }
    // Does not come back, since it ends in ReturnToTitle.
    if (LatestMaintenanceFlag)
        co_yield ShowMaintenance(call->RawResponse());

    const auto answer = call->Response.As<ProtocolCmdResponse>();
    if (!answer)
    {
        call->Abort();
        co_return;
    }
    if (answer->ServerTime > DateTimeDef::PelDateTimeMin)
        TimeUtil::SetServerTime(answer->ServerTime);
    // Has to come before JudgeCode, which may turn the verdict into Retry. Other error codes stay
    // accepted, so the callback gets them too and must look at ResCode.
    call->Accept();
    co_yield JudgeCode(call, answer->ResCode);

    const bool isAboutMaster = call->Response.As<ProtocolVersionCheckResponse>()
        || call->Response.As<ProtocolCmdMasterHashResponse>() || call->Response.As<ProtocolCmdMasterDataResponse>()
        || call->Response.As<ProtocolCmdTransferResponse>();
    // The kinds of answer named above never start an update from here, nor does one with an error
    // code.
    if (isAboutMaster || answer->ResCode != int32_t(SystemResCode::Success)
        || !ApiHooks::IsNeedUpdateMasterData(answer->MasterVersion))
        co_return;
    if (const auto login = call->Response.As<ProtocolCmdLoginResponse>()) // the refresh goes out as this player
    {
        // Set here because the callback, which gets the same answer, runs only after the update.
        NetworkManager::UserId = login->UserId;
        NetworkManager::FriendCode = login->FriendCode;
        NetworkManager::SessionId = login->SessionId;
    }
    co_yield ApiHooks::UpdateMaster(answer->MasterVersion);
}

Routine WebApi::ShowMaintenance(std::string body)
{
    co_yield ApiHooks::OpenDialog(Message::Get(MstMessageTypeEnum::TitleError), MaintenanceText(body));
    co_yield ReturnToTitle();
}

// The design data say which codes tell the player something, and which end the session.
Routine WebApi::JudgeCode(Handle<Http2Client> call, int32_t code)
{
    // A code without a row shows nothing and simply goes on to the callback.
    const auto row = Message::GetResCodeMessageRecord(code);
    if (row && row->AutoDialogFlag >= 1)
    {
        co_yield ApiHooks::OpenDialog(Message::Get(MstMessageTypeEnum::TitleError), Message::GetByResCode(code, true));
        if (code == int32_t(SystemResCode::ClientVersionUpdate))
            ApiHooks::OpenStorePage();
        else if (code == int32_t(SystemResCode::ProcessingLock))
            call->Retry();
    }
    // Looked at by itself: a row may lead to the title without a dialog, and if it does, a Retry
    // set above no longer takes effect.
    if (row && row->AutoTitleFlag >= 1)
        co_yield ReturnToTitle();
}

Routine WebApi::ReturnToTitle()
{
    ApiHooks::ReturnToTitle({});
    // Never ends, so the code after it and the call's callback don't run. The call keeps its path
    // and its place until ForceBusyStatusClear stops the routines.
    while (true)
        co_yield Frame{};
}

} // namespace App
