/*
 * Carries one call to the game server. SendRequest packs the record, posts it and waits; then
 * ReadAnswer unpacks what came, or SelectRetry asks the player. Both leave their decision in
 * _verdict, and the loop goes round while that is Retry.
 */
#include "net/api/Http2Client.hpp"

#include "base/Log.hpp"
#include "core/ErrorManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "engine/Platform.hpp"
#include "engine/TextLanguage.hpp"
#include "engine/WorkerTask.hpp"
#include "net/api/WebApiError.hpp"
#include "net/Http2Request.hpp"
#include "net/NetworkManager.hpp"
#include "net/protocol/ProtocolByteBuffer.hpp"

namespace App
{

namespace
{

constexpr const char* MessagePackType = "application/x-msgpack";

} // namespace

Http2Client::Http2Client(ProtocolCmd request, const RecordInfo& expected, Ref<Http2Group> group, Check checkResponse)
    : _request(std::move(request)),
      _expected(expected),
      _group(std::move(group)),
      _checkResponse(std::move(checkResponse)),
      _webRequest(MakeRef<Http2Request>())
{
    _webRequest->RequestHeaders = {std::string("Content-Type: ") + MessagePackType,
        std::string("Accept: ") + MessagePackType, "AppVersion: " + std::string(AppFacts::Version()),
        "PlatformId: Android", "Accept-Language: " + TextLanguage};
}

bool Http2Client::IsMessagePack() const
{
    // ResponseHeaders has taken out the blanks; the rest has to match as a whole.
    const auto headers = _webRequest->ResponseHeaders();
    const auto type = headers.find("Content-Type");
    return type != headers.end() && type->second == MessagePackType;
}

Routine Http2Client::SendRequest()
{
    // Built once: a repeat must be the same to the last byte, so that the server knows it again.
    const auto body = ProtocolByteBuffer::Wrap(*_request.Info->Record, _request.Record.get());
    if (!body)
    {
        Log::Error("net", "a request can't be packed: ", _request.Info->Path);
        // Nothing has been sent, and the verdict is still Failed from the start.
        co_return;
    }
    do
    {
        Response = {};
        // Set before each pass, so that a check which ends without deciding fails the call instead
        // of repeating it on the old Retry.
        _verdict = Verdict::Failed;
        // Without a group it goes to id 0, the manager's default group.
        _webRequest->Post(
            NetworkManager::ServerUri() + std::string(_request.Info->Path), *body, _group ? _group->GroupId() : 0);
        co_yield _webRequest;
        // Asked before IsError, because an aborted request is an error too and would bring up a
        // second question.
        if (_webRequest->IsAborted())
            co_return; // the player has already decided
        if (_webRequest->IsError())
            co_yield SelectRetry(_webRequest->Uri() + " : " + _webRequest->Error());
        else
            co_yield ReadAnswer();
    } while (_verdict == Verdict::Retry);
}

Routine Http2Client::ReadAnswer()
{
    if (_webRequest->ResponseCode() == 200 && IsMessagePack())
    {
        // The task has its own copy of the body, while expected is only referred to and must
        // outlive the call.
        const auto task = WorkerTask<ProtocolCmd>::Start(
            [body = _webRequest->Data(), &expected = _expected] { return ProtocolByteBuffer::Unwrap(expected, body); });
        co_yield CommonUtil::WaitForCompleted(task);
        Response = task.Result();
        // Not a failure yet: Response stays empty and the check decides. Without a check the call
        // is accepted even so, so look at Response.Info besides HasSucceeded.
        if (!Response.Info)
            Log::Warning("net", _webRequest->Uri(), ": the answer can't be read");
    }
    if (_checkResponse)
        co_yield _checkResponse(this);
    else
        Accept();
}

Routine Http2Client::SelectRetry(std::string fault)
{
    const auto error = MakeRef<WebApiError>(_webRequest->ResponseCode(), std::move(fault), _group);
    ErrorManager::Instance()->RequestError(error);
    // Waits until the error is answered. Unless the answer is to retry, the verdict stays Failed
    // and the loop ends.
    co_yield error;
    if (!error->IsRetried())
        co_return;
    ++_webRequest->RetryCount;
    Retry();
}

} // namespace App
