/*
 * Fits the transport's request objects to INetworkRequest. Each send puts a new object into
 * _param, and the getters read from it, so they speak of the last send alone.
 */
#pragma once
#include "net/INetworkRequest.hpp"
#include "net/transport/HovHttp2Request.hpp"

namespace App
{

// A request over the app's own transport.
class Http2Request final : public INetworkRequest
{
public:
    void Get(const std::string& uri, int groupId) override;
    void Post(const std::string& uri, std::string body, int groupId) override;
    void Download(const std::string& uri, const std::string& outputPath, const std::string& md5, int groupId) override;

    bool IsDone() const override { return _param->IsDone(); }
    // Submit sets this status too when Send throws, so a request that never went out is an error
    // like one that failed on the way.
    bool IsError() const override { return _param->Status == HovHttp2::RequestStatus::Ng; }
    bool IsAborted() const override { return _param->ResponseParameter.IsAborted; }
    const std::string& Uri() const override { return _param->Uri; }
    // The reference points into _param, which the next send replaces: copy what has to outlast
    // that.
    const std::string& Error() const override { return _param->ResponseParameter.ErrorMessage; }
    int64_t ResponseCode() const override { return _param->ResponseParameter.ResponseCode; }
    const std::string& Data() const override { return _param->ResponseParameter.Data; }
    const std::string& FinalUri() const { return _param->ResponseParameter.FinalUri; }
    std::map<std::string, std::string> ResponseHeaders() const override;

private:
    void Submit(Ref<HovHttp2::Request> param, const std::string& uri, int groupId);

    // Starts as an unsent request, so that the getters have an object to read before the first
    // send.
    Ref<HovHttp2::Request> _param = MakeRef<HovHttp2::GetRequest>(); // what was sent last
};

} // namespace App
