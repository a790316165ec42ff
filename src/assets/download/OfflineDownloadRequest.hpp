#pragma once
#include "net/INetworkRequest.hpp"

namespace App
{

// Stands in for every download while there is no server: it has failed from the beginning.
class OfflineDownloadRequest final : public INetworkRequest
{
public:
    void Get(const std::string& uri, int) override { _uri = uri; }
    void Post(const std::string& uri, std::string, int) override { _uri = uri; }
    void Download(const std::string& uri, const std::string&, const std::string&, int) override { _uri = uri; }

    bool IsDone() const override { return true; }
    bool IsError() const override { return true; }
    bool IsAborted() const override { return false; }
    const std::string& Uri() const override { return _uri; }
    const std::string& Error() const override { return _error; }
    int64_t ResponseCode() const override { return 404; }
    const std::string& Data() const override { return _data; }
    std::map<std::string, std::string> ResponseHeaders() const override { return {}; }

private:
    std::string _uri, _data;
    const std::string _error = "error";
};

} // namespace App
