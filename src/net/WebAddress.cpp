/*
 * Splits web addresses with libcurl's URL functions. Parse and Follow both go through Read; the
 * checks then compare the whole host in lower case, so "localhost.example.com" is not taken for
 * this machine.
 */
#include "net/WebAddress.hpp"

#include <algorithm>
#include <cctype>
#include <curl/curl.h>
#include <memory>

namespace App
{

namespace
{

std::string InLowerCase(std::string text)
{
    // The letter is unsigned because tolower is undefined for negative values, which a plain char
    // may hold.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    return text;
}

// A second text is taken relative to the first.
std::optional<WebAddress> Read(const std::string& uri, const std::string* link = nullptr)
{
    // Schemes that libcurl can't fetch are read as well, so a result doesn't mean http: look at
    // Scheme.
    constexpr unsigned Flags = CURLU_NON_SUPPORT_SCHEME | CURLU_URLENCODE;
    const std::unique_ptr<CURLU, void (*)(CURLU*)> parsed(curl_url(), curl_url_cleanup);
    if (curl_url_set(parsed.get(), CURLUPART_URL, uri.c_str(), Flags) != CURLUE_OK
        || (link && curl_url_set(parsed.get(), CURLUPART_URL, link->c_str(), Flags) != CURLUE_OK))
        return std::nullopt;
    const auto part = [&](CURLUPart which)
    {
        char* text = nullptr;
        curl_url_get(parsed.get(), which, &text, CURLU_NO_DEFAULT_PORT);
        const std::unique_ptr<char, void (*)(void*)> owned(text, curl_free);
        return std::string(text ? text : "");
    };
    return WebAddress{.Uri = part(CURLUPART_URL),
        .Scheme = InLowerCase(part(CURLUPART_SCHEME)),
        .Host = InLowerCase(part(CURLUPART_HOST)),
        .Port = part(CURLUPART_PORT),
        .HasQuery = !part(CURLUPART_QUERY).empty()};
}

} // namespace

std::optional<WebAddress> WebAddress::Parse(const std::string& uri) { return Read(uri); }
std::optional<WebAddress> WebAddress::Follow(const std::string& link) const { return Read(Uri, &link); }

bool WebAddress::IsHere() const { return Host == "127.0.0.1" || Host == "localhost" || Host == "[::1]"; }
bool WebAddress::IsSafe() const { return Scheme == "https" || (Scheme == "http" && IsHere()); }

} // namespace App
