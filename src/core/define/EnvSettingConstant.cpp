#include "core/define/EnvSettingConstant.hpp"

#include <cstdlib>

namespace App
{

std::string EnvSettingConstant::GameServerUrl()
{
    const char* other = std::getenv("HOVRA_GAME_SERVER");
    return other ? other : HOVRA_GAME_SERVER;
}

std::string EnvSettingConstant::ContentServerUrl()
{
    const char* other = std::getenv("HOVRA_CONTENT_SERVER");
    const std::string url = other ? other : HOVRA_CONTENT_SERVER;
    return url.empty() ? GameServerUrl() : url;
}

} // namespace App
