#pragma once
#include "core/App.hpp"

#include <string>
#include <string_view>

// The service that tells which link brought a player to the app. All of it are settings of the build.
namespace App::AttributionDefine
{

constexpr std::string_view SubDomain = "hovra";
constexpr std::string_view GetCustomUrlScheme() { return "game.hovra.links"; } // its links open the app with this
constexpr std::string_view AppStoreId; // of the other platform's store

std::string_view DeveloperKey(); // never shown or logged
std::string LinkHost();

} // namespace App::AttributionDefine

// Addresses that open the app: "game.hovra.client://..."
namespace App::CustomUrlSchemeDefine
{

constexpr std::string_view GetApp() { return "game.hovra.client"; }
constexpr std::string_view GetAttribution() { return AttributionDefine::GetCustomUrlScheme(); }

} // namespace App::CustomUrlSchemeDefine
