#pragma once
#include <cstdint>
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
};

} // namespace App::WebViewDefine
