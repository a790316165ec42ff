#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace App::WebViewDefine
{

// Links of this scheme are no addresses: a page asks the game for something.
inline constexpr std::string_view AddUrlScheme = "comdrellzirn496";

enum class TranslateTarget
{
    Invalid,
    Gacha
};

struct CustomSchemeInfo // where a page wants the game to go
{
    TranslateTarget Target = TranslateTarget::Invalid;
    int64_t GachaId = 0;

    // "comdrellzirn496://HovraGoGacha?param=2"; invalid for any other link.
    static CustomSchemeInfo Parse(const std::string& link);
};

} // namespace App::WebViewDefine
