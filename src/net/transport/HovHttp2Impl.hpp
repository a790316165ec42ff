#pragma once
#include "net/transport/NetworkThread.hpp"

namespace App
{

// A running transport, as the main thread sees it: the groups, and the requests that each of them waits for.
class HovHttp2Impl
{
public:
    struct RequestGroup
    {
        HovHttp2::HovHttp2Status Status = HovHttp2::HovHttp2Status::Idle;
        HovHttp2::Error ErrorDetails = HovHttp2::Error::None;
        std::string ErrorMessage;

        int64_t ReceivedSize = 0;

        std::map<int64_t, Ref<HovHttp2::Request>> Issued; // by number; until they are done
        int Orders = 0; // resumes and aborts; what the thread tells counts only after the last of them
    };

    HovHttp2Impl(const HovHttp2::Options& options, HovHttp2::InitializeParameter parameter);

    int CreateRequestGroup(const std::string& authority, HovHttp2::HttpVersion version);
    void SetOption(int groupId, const HovHttp2::Options& options);
    void EnqueueRequest(Ref<HovHttp2::Request> request);
    void RequestAbort(int groupId);
    void ResumeRequests(int groupId);

    void Update();

    RequestGroup& Group(int groupId) { return _requestGroups.at(size_t(groupId)); }
    bool IsCriticalError() const { return _isCriticalError; }

private:
    static void BeginAnew(RequestGroup& group, HovHttp2::HovHttp2Status status);
    void WatchNetwork();
    void Post(int groupId, std::function<void(ZirnHttp2Group&)> order);
    void Deliver(RequestGroup& group, NetworkThread::GroupReport& report);
    [[noreturn]] void End(const HovHttp2::CriticalErrorException& reason);

    HovHttp2::InitializeParameter _parameter;
    std::deque<RequestGroup> _requestGroups; // by id
    int64_t _lastNumber = 0;
    std::string _network;
    int _frameIndex = 0;
    bool _isCriticalError = false;
    NetworkThread _thread;
};

} // namespace App
