#pragma once
#include "engine/Coroutine.hpp"
#include "engine/Reply.hpp"
#include "net/api/Http2Client.hpp"

namespace Shared
{
struct ProtocolCmdRequest;
struct ProtocolVersionCheckRequest;
struct ProtocolCmdMasterHashRequest;
struct ProtocolCmdMasterDataRequest;
} // namespace Shared

namespace App
{

// What a command gives to whoever waits for it; none when no answer came.
template <class Request>
using AnswerTo = Reply<Ref<ResponseOf<Request>>>;

// The front to the game server. Each one carries a token from answer to request; one call at a time goes out, whoever
// makes it.
//   const auto answer = co_await _webApi.Post(ProtocolCmdLoginRequest());
class WebApi final : public Tracked
{
public:
    bool IgnoreErrorCheck = false; // the caller judges the answers itself
    bool SubNetworkGroup = false; // failures are given up without asking the player
    bool LatestMaintenanceFlag = false; // the last answer said that the game is closed

    // The callback gets the answer even when whoever waits has gone, and is not called when there is none.
    template <class Request>
    using Answered = std::type_identity_t<Callback<void(Ref<ResponseOf<Request>>)>>;
    template <class Request>
    AnswerTo<Request> Post(
        Request request, Answered<Request> callback = {}, bool dispConnecting = true, bool enableTouchBlock = true)
    {
        return Ask<Request>(std::move(request), std::move(callback),
            {&RecordOf<ResponseOf<Request>>::Info, true, dispConnecting, enableTouchBlock});
    }
    // Beside the others: for what the check of another call may need.
    template <class Request>
        requires std::same_as<Request, ProtocolVersionCheckRequest>
        || std::same_as<Request, ProtocolCmdMasterHashRequest> || std::same_as<Request, ProtocolCmdMasterDataRequest>
    AnswerTo<Request> PostParallel(
        Request request, Answered<Request> callback = {}, bool dispConnecting = true, bool enableTouchBlock = true)
    {
        return Ask<Request>(std::move(request), std::move(callback),
            {&RecordOf<ResponseOf<Request>>::Info, false, dispConnecting, enableTouchBlock});
    }

    // Every command that any part of the program can send.
    static const std::vector<const RecordInfo*>& Commands() { return KnownCommands(); }

    static bool IsBusy() { return !_busyApiPathList.empty(); }
    static void ForceBusyStatusClear();

private:
    struct Manner
    {
        const RecordInfo* Response;
        bool IsOrdered, ShowsIcon, BlocksTouches;
    };
    struct Outgoing;
    using Erased = Callback<void(const ProtocolCmd&)>;

    static std::vector<const RecordInfo*>& KnownCommands()
    {
        static std::vector<const RecordInfo*> commands;
        return commands;
    }
    template <class Request>
    static inline const bool _isKnown = (KnownCommands().push_back(&RecordOf<Request>::Info), true);

    template <class Request>
    static ProtocolCmd Pack(Request request)
    {
        static_cast<void>(&_isKnown<Request>); // which lists the command when the program starts
        return {FindMessage(RecordOf<Request>::Info), std::make_shared<Request>(std::move(request))};
    }
    template <class Request>
    AnswerTo<Request> Ask(Request request, Answered<Request> callback, Manner manner)
    {
        const Answer<Ref<ResponseOf<Request>>> answer; // the call goes on without whoever asks
        const auto take = [answer, callback](const ProtocolCmd& response)
        {
            *answer = response.As<ResponseOf<Request>>();
            if (*answer)
                callback(*answer);
        };
        co_yield Call(Pack(std::move(request)), {Always, take}, manner);
        co_return *answer;
    }

    Routine Call(ProtocolCmd request, Erased callback, Manner manner);
    void FillCommonFields(ProtocolCmdRequest& request) const;
    Routine CheckResponse(Handle<Http2Client> call);
    Routine ShowMaintenance(std::string body);
    Routine JudgeCode(Handle<Http2Client> call, int32_t code);
    static Routine ReturnToTitle(); // never ends

    Text _requestToken;

    static inline int _orderBusy = 0, _lastOrder = 0; // the number of the call that holds the order
    static inline std::vector<std::string_view> _busyApiPathList;
};

} // namespace App
