#include "platform/WebViewManager.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "engine/Platform.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/web.hpp"

#include <cctype>

namespace App::WebViewManager
{

namespace
{

std::string EscapeData(std::string_view text)
{
    constexpr char Digits[] = "0123456789ABCDEF";
    std::string escaped;
    for (const char letter : text)
    {
        const uint8_t byte = uint8_t(letter);
        if (byte < 0x80 && (std::isalnum(byte) || std::string_view("-._~").find(letter) != std::string_view::npos))
            escaped += letter;
        else
            escaped.append({'%', Digits[byte >> 4], Digits[byte & 15]});
    }
    return escaped;
}

// Tells whoever answers the player's letter what the game ran on.
std::string ContactQuery()
{
    const int64_t code = NetworkManager::FriendCode;
    return "?player_id=" + (code ? std::to_string(code) : "noID") + "&app_version=" + EscapeData(AppFacts::Version())
        + "&os_version=" + EscapeData(AppFacts::OperatingSystem())
        + "&device_name=" + EscapeData(AppFacts::DeviceModel());
}

} // namespace

std::string GetUri(MstWebTypeEnum type)
{
    const auto page = MasterdataAccessor::Instance().Get<MstWebParamRecord>().Find(
        [type](const MstWebParamRecord& row) { return row.WebType == type; });
    if (!page)
        return {};
    const std::string address = page->DefaultUrl.empty() ? page->AndroidUrl : page->DefaultUrl;
    return GetUri(type == MstWebTypeEnum::Contact && !address.empty() ? address + ContactQuery() : address);
}

std::string GetUri(const std::string& address)
{
    const bool isAbsolute = address.find("://") != std::string::npos;
    return address.empty() || isAbsolute ? address : WebRoot + address;
}

Routine Open(MstWebTypeEnum type)
{
    if (const std::string uri = GetUri(type); !uri.empty())
        OpenAddress(uri);
    co_return;
}

} // namespace App::WebViewManager
