#pragma once
#include "net/transport/ZirnHttp2Transfer.hpp"

#include <map>

namespace App
{

// Requests to one host over libcurl's multi interface, on the network thread. Nothing goes out before the next Update,
// which never blocks. A connection that can't be made or has died stops the whole group: its requests wait until
// ResumeRequests or Abort. Any other failure ends one request.
class ZirnHttp2Group
{
public:
    struct Finished
    {
        int64_t Number;
        HovHttp2::HttpResponseParameter Response;
    };
    struct State
    {
        HovHttp2::Error Error = HovHttp2::Error::None; // why it has stopped
        std::string ErrorMessage;
        int64_t ReceivedSize = 0;
        int Orders = 0; // resumes and aborts that have been carried out
    };

    ZirnHttp2Group(
        std::string authority, HovHttp2::HttpVersion version, const HovHttp2::InitializeParameter& parameter);

    void SetOption(const HovHttp2::Options& options) { _options = options; } // of requests that go out from now on
    void Send(int64_t number, Ref<const HovHttp2::Request> request);
    void Abort(); // drops all requests
    void ResumeRequests();
    void Disconnect(); // makes all connections anew

    void Update();
    std::vector<Finished> TakeFinished() { return std::exchange(_finished, {}); }
    bool IsBusy() const { return _state.Error == HovHttp2::Error::None && !(_waiting.empty() && _active.empty()); }
    const State& CurrentState() const { return _state; }
    CURLM* Connections() const { return _multi.get(); }

private:
    using Transfers = std::map<ZirnHttp2Transfer::Key, ZirnHttp2Transfer>;

    void Connect();
    void StartWaiting();
    HovHttp2::HttpVersion VersionOf(const ZirnHttp2Transfer& transfer) const;
    void OnEnd(Transfers::iterator place, CURLcode result);
    void PutBack(Transfers::iterator place);
    void Finish(Transfers::iterator place, HovHttp2::HttpResponseParameter response);
    void Lose(HovHttp2::Error error, const std::string& message);
    void StopAll();
    bool IsSilent() const;

    const std::string _authority;
    const HovHttp2::HttpVersion _version;
    const std::string _folder;
    const long _maxConnection, _maxStream;
    HovHttp2::Options _options;

    std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)> _multi{nullptr, curl_multi_cleanup};
    Transfers _waiting, _active; // in the order in which they go out
    std::vector<Finished> _finished;
    State _state;
};

} // namespace App
