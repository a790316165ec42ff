#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace App
{

// One HTTP request. It may be sent again and again; each time it forgets what came back before.
//   request->Post(uri, body, group->GroupId());
//   co_yield request;
class INetworkRequest : public WaitObject
{
public:
    virtual void Get(const std::string& uri, int groupId) = 0;
    virtual void Post(const std::string& uri, std::string body, int groupId) = 0;
    // Into a file, which is replaced only by a whole one with that MD5; an empty one is not checked. What came whole
    // but wrong is an error with the response code 200.
    virtual void Download(
        const std::string& uri, const std::string& outputPath, const std::string& md5, int groupId) = 0;

    virtual bool IsDone() const = 0;
    virtual bool IsError() const = 0; // also for any code outside 200 to 299
    virtual bool IsAborted() const = 0; // an error about which nobody needs to be asked any more
    virtual const std::string& Uri() const = 0;
    virtual const std::string& Error() const = 0;
    virtual int64_t ResponseCode() const = 0;
    virtual const std::string& Data() const = 0; // of Get and Post
    virtual std::map<std::string, std::string> ResponseHeaders()
        const = 0; // names as the server writes them, no blanks

    bool KeepWaiting() final { return !IsDone(); }

    std::vector<std::string> RequestHeaders; // of Get and Post: "Accept: application/x-msgpack"
    int RetryCount = 0; // kept for the caller
};

} // namespace App
