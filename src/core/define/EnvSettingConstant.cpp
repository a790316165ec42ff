/*
 * Looks up server addresses, first in the environment and then in the values built in; the content
 * and web servers fall back on the game server when theirs is empty.
 */
#include "core/define/EnvSettingConstant.hpp"

#include <cstdlib>

namespace App
{

namespace
{

std::string Find(const char* name, const char* built)
{
    const char* other = std::getenv(name);
    // A variable that is set but empty still wins over the built value.
    return other ? other : built;
}

std::string OrGameServer(const std::string& url) { return url.empty() ? EnvSettingConstant::GameServerUrl() : url; }

} // namespace

std::string EnvSettingConstant::GameServerUrl() { return Find("HOVRA_GAME_SERVER", HOVRA_GAME_SERVER); }
std::string EnvSettingConstant::ContentServerUrl()
{
    return OrGameServer(Find("HOVRA_CONTENT_SERVER", HOVRA_CONTENT_SERVER));
}
std::string EnvSettingConstant::WebServerUrl() { return OrGameServer(Find("HOVRA_WEB_SERVER", HOVRA_WEB_SERVER)); }

} // namespace App
