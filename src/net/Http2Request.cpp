/*
 * Builds a new parameter object for each send and hands it to Submit, which keeps it as _param and
 * gives it to the transport. What the class reports is read from that object, so a repeated send
 * doesn't show the results of the one before.
 */
#include "net/Http2Request.hpp"

#include "net/transport/HovHttp2.hpp"

#include <algorithm>

namespace App
{

using HovHttp2::PriorityLevel;

void Http2Request::Get(const std::string& uri, int groupId)
{
    const auto param = MakeRef<HovHttp2::GetRequest>();
    param->Headers = RequestHeaders;
    param->Priority = PriorityLevel::ZirnHttp2PriorityTop;
    Submit(param, uri, groupId);
}

void Http2Request::Post(const std::string& uri, std::string body, int groupId)
{
    const auto param = MakeRef<HovHttp2::PostRequest>();
    param->Headers = RequestHeaders;
    param->Priority = PriorityLevel::ZirnHttp2PriorityTop;
    param->Data = std::move(body);
    Submit(param, uri, groupId);
}

void Http2Request::Download(const std::string& uri, const std::string& outputPath, const std::string& md5, int groupId)
{
    const auto param = MakeRef<HovHttp2::GetFileRequest>();
    param->SavePath = outputPath;
    // Without an MD5 the check is switched off, so the empty ExpectHash is not compared.
    param->HashAlgorithm = md5.empty() ? HovHttp2::HashAlgorithmType::None : HovHttp2::HashAlgorithmType::MD5;
    param->ExpectHash = md5;
    Submit(param, uri, groupId);
}

void Http2Request::Submit(Ref<HovHttp2::Request> param, const std::string& uri, int groupId)
{
    // Kept before sending, so that a failure in Send is written into the object that IsError and
    // Error read.
    _param = param;
    param->Uri = uri;
    param->RequestGroupId = groupId;
    try
    {
        HovHttp2::Send(param);
    }
    catch (const std::exception& error) // whoever waits for the answer must not wait for ever
    {
        param->Status = HovHttp2::RequestStatus::Ng;
        param->ResponseParameter.ErrorMessage = error.what();
    }
}

std::map<std::string, std::string> Http2Request::ResponseHeaders() const
{
    std::map<std::string, std::string> headers;
    std::string_view rest = _param->ResponseParameter.RawHeader;
    while (!rest.empty())
    {
        const std::string_view line = rest.substr(0, rest.find_first_of("\r\n"));
        // Takes one character more than the line. From "A: 1\r\nB: 2" five go, the "\n" left over
        // gives an empty line without a colon, and that is skipped. The minimum covers a last line
        // without a break.
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        const size_t colon = line.find(':');
        // Only a line with exactly one colon counts; the status line has none.
        if (colon == line.npos || line.find(':', colon + 1) != line.npos)
            continue;
        std::string name(line.substr(0, colon)), value(line.substr(colon + 1));
        // Blanks go everywhere, also inside: "text/html; charset=utf-8" becomes
        // "text/html;charset=utf-8".
        std::erase(name, ' ');
        std::erase(value, ' ');
        // Of two headers with the same name the first stays.
        headers.try_emplace(std::move(name), std::move(value));
    }
    return headers;
}

} // namespace App
