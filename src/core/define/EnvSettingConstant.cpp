#include "core/define/EnvSettingConstant.hpp"

#include <cstdlib>

namespace App
{

std::string EnvSettingConstant::GameServerUrl()
{
    const char* other = std::getenv("HOVRA_GAME_SERVER");
    return other ? other : HOVRA_GAME_SERVER;
}

} // namespace App
