#pragma once
#include "core/App.hpp"

#include <string>
#include <string_view>

// What tells this build from another one.
namespace App::EnvSettingConstant
{

constexpr std::string_view BuildNumber = "25";
constexpr std::string_view DownloadSubPath = "v111quorra"; // of the asset bundles that it can read

// The base address of the game server: a setting of the build, unless whoever starts the app names another one.
std::string GameServerUrl();
std::string ContentServerUrl(); // the same with HOVRA_CONTENT_SERVER; that of the game while there is none
std::string WebServerUrl(); // of the pages, with HOVRA_WEB_SERVER

} // namespace App::EnvSettingConstant
