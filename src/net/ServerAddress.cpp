#include "net/ServerAddress.hpp"

#include <curl/curl.h>
#include <memory>

namespace App
{

std::optional<ServerAddress> ServerAddress::Parse(std::string uri)
{
    if (!uri.ends_with('/'))
        uri += '/';
    const std::unique_ptr<CURLU, void (*)(CURLU*)> parsed(curl_url(), curl_url_cleanup);
    if (curl_url_set(parsed.get(), CURLUPART_URL, uri.c_str(), 0) != CURLUE_OK)
        return std::nullopt;
    const auto part = [&](CURLUPart which)
    {
        char* text = nullptr;
        curl_url_get(parsed.get(), which, &text, CURLU_NO_DEFAULT_PORT);
        const std::unique_ptr<char, void (*)(void*)> owned(text, curl_free);
        return std::string(text ? text : "");
    };
    const std::string scheme = part(CURLUPART_SCHEME), host = part(CURLUPART_HOST), port = part(CURLUPART_PORT);
    const bool isHere = host == "127.0.0.1" || host == "localhost" || host == "[::1]";
    if (scheme != "https" && !(scheme == "http" && isHere))
        return std::nullopt;
    return ServerAddress{uri, port.empty() ? host : host + ":" + port};
}

} // namespace App
