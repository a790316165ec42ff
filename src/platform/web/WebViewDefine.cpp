/*
 * Reads a link of the game's own scheme into a typed request, and answers with the Invalid default
 * for whatever doesn't fit.
 */
#include "platform/web/WebViewDefine.hpp"

#include "core/util/StringExtensions.hpp"
#include "platform/web/HovWebViewCustom.hpp"

#include <charconv>

namespace App::WebViewDefine
{

CustomSchemeInfo CustomSchemeInfo::Parse(const std::string& link)
{
    const auto message = HovWebViewCustom::Message::Read(link);
    const auto param = message.Args.find("param");
    if (message.Scheme != AddUrlScheme || StringExtensions::ToLower(message.Path) != "hovragogacha"
        || param == message.Args.end())
        return {};
    CustomSchemeInfo info{.Target = TranslateTarget::Gacha};
    const char* last = param->second.data() + param->second.size();
    const auto [end, error] = std::from_chars(param->second.data(), last, info.GachaId);
    // The whole value must be a number above 0: "2" gives GachaId 2, while "2x" stops before the
    // end and "0" is refused.
    return error == std::errc() && end == last && info.GachaId > 0 ? info : CustomSchemeInfo();
}

} // namespace App::WebViewDefine
