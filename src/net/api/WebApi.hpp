#pragma once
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

// The front to the game server. Each one carries a token from answer to request; one call at a time goes out, whoever
// makes it.
//   co_yield _webApi.Post(request, Callback<void(Ref<ProtocolLockResponse>)>{this, &Wardrobe::OnLocked});
class WebApi final : public Tracked
{
public:
    bool IgnoreErrorCheck = false; // the caller judges the answers itself
    bool SubNetworkGroup = false; // failures are given up without asking the player
    bool LatestMaintenanceFlag = false; // the last answer said that the game is closed

    // The callback gets the answer, and is not called when there is none.
    template <class Request>
    using Answered = std::type_identity_t<Callback<void(Ref<ResponseOf<Request>>)>>;
    template <class Request>
    Routine Post(Request request, Answered<Request> callback, bool dispConnecting = true, bool enableTouchBlock = true)
    {
        return Call(Pack(std::move(request)), Unpack<Request>(callback),
            {&RecordOf<ResponseOf<Request>>::Info, true, dispConnecting, enableTouchBlock});
    }
    // Beside the others: for what the check of another call may need.
    template <class Request>
        requires std::same_as<Request, ProtocolVersionCheckRequest>
        || std::same_as<Request, ProtocolCmdMasterHashRequest> || std::same_as<Request, ProtocolCmdMasterDataRequest>
    Routine PostParallel(
        Request request, Answered<Request> callback, bool dispConnecting = true, bool enableTouchBlock = true)
    {
        return Call(Pack(std::move(request)), Unpack<Request>(callback),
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
    static Erased Unpack(const Answered<Request>& callback)
    {
        return {Always, [callback](const ProtocolCmd& answer)
            {
                if (const auto response = answer.As<ResponseOf<Request>>())
                    callback(response);
            }};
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
