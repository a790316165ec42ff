#include "platform/WebViewManager.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ScrollMessageDialogContent.hpp"
#include "engine/Platform.hpp"
#include "engine/TextLanguage.hpp"
#include "net/Http2Manager.hpp"
#include "net/Http2Request.hpp"
#include "net/NetworkManager.hpp"
#include "net/ServerAddress.hpp"
#include "platform/PageText.hpp"
#include "records/master/message_ids.hpp"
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

Ref<Http2Group> GetGroup(const std::string& authority) // one at a time
{
    static struct
    {
        Handle<Http2Manager> Manager;
        std::string Authority;
        Ref<Http2Group> Group;
    } last;
    const Handle<Http2Manager> manager = Http2Manager::Instance();
    if (last.Manager != manager || last.Authority != authority)
    {
        last = {manager, authority, manager->AddGroup(authority, HovHttp2::HttpVersion::HttpVersion11)};
        last.Group->IsSilent = true;
    }
    return last.Group;
}

Routine ShowText(std::string title, std::string uri)
{
    const auto page = MakeRef<Http2Request>();
    const auto server = ServerAddress::Parse(uri.substr(0, uri.find('/', uri.find("://") + 3)));
    if (server)
    {
        page->Get(uri, GetGroup(server->Authority)->GroupId());
        co_yield page;
    }
    const PageText text = server && page->ResponseCode() == 200 ? ReadPage(page->Data(), TextLanguage) : PageText();
    if (text.Body.empty())
        co_yield DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::MsgWebViewResponseError) + "\n" + uri);
    else
        co_yield ScrollMessageDialogContent::Show(
            title.empty() ? text.Heading : std::move(title), {.Message = text.Body});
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
    if (const std::string uri = GetUri(type); !uri.empty() && !OpenAddress(uri))
        co_yield ShowText({}, uri);
}

Routine Open(std::string title, WebViewWindow::Setting webViewSetting)
{
    return ShowText(std::move(title), std::move(webViewSetting.Uri));
}

} // namespace App::WebViewManager
