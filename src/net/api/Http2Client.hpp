#pragma once
#include "engine/Callback.hpp"
#include "net/Http2Group.hpp"
#include "net/INetworkRequest.hpp"
#include "net/protocol/ProtocolCmd.hpp"

namespace App
{

// One call to the game server, from the request's record to the answer's. Without an answer the player decides whether
// the same bytes go out again.
class Http2Client final : public Tracked
{
public:
    // Looks an answer over and then calls Accept, Retry or Abort; without any of them the call has failed.
    using Check = Callback<Routine(Handle<Http2Client> call)>;

    Http2Client(ProtocolCmd request, const RecordInfo& expected, Ref<Http2Group> group, Check checkResponse = {});

    Routine SendRequest(); // to the end

    ProtocolCmd Response; // none until there is one; the check may put in another
    const ProtocolCmd& Request() const { return _request; }
    const std::string& RawResponse() const { return _webRequest->Data(); }
    bool IsMessagePack() const;
    bool HasSucceeded() const { return _verdict == Verdict::Accepted; }

    void Accept() { _verdict = Verdict::Accepted; }
    void Retry() { _verdict = Verdict::Retry; }
    void Abort() { _verdict = Verdict::Failed; }

private:
    enum class Verdict
    {
        Failed,
        Retry,
        Accepted
    };
    Routine ReadAnswer();
    Routine SelectRetry(std::string fault);

    const ProtocolCmd _request;
    const RecordInfo& _expected;
    const Ref<Http2Group> _group;
    const Check _checkResponse;
    const Ref<INetworkRequest> _webRequest;
    Verdict _verdict = Verdict::Failed;
};

} // namespace App
