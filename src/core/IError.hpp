#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"

#include <cstdint>
#include <string>

namespace App
{

// A failure in the error queue. Its producer puts it there and waits until the player has decided:
//   ErrorManager::Instance()->RequestError(error);
//   co_yield error;
class IError : public WaitObject
{
public:
    virtual int64_t ErrorId() const = 0; // a code of its kind; the player may see it
    virtual const std::string& ErrorMessage() const = 0; // for the log only
    virtual bool IsErrorDone() const = 0; // retried or aborted
    virtual void SetErrorDone(bool isDone) = 0;

    // Given up without a question: the calls of the title's menu.
    virtual bool IsSilent() const { return false; }
    // False where trying again can't help: the way back to the title is the only one.
    virtual bool CanRetry() const { return true; }

    virtual void Retry() = 0;
    virtual void Abort() = 0;

    bool KeepWaiting() final { return !IsErrorDone(); }
};

// What kind of failure an error is. The handler of the queue goes by these.
struct INetworkError
{
    virtual ~INetworkError() = default;
};
struct IWebApiError
{
    virtual ~IWebApiError() = default;
};
struct IDownloadError
{
    virtual ~IDownloadError() = default;
};
struct IAssetLoadError
{
    virtual ~IAssetLoadError() = default;
};

} // namespace App
