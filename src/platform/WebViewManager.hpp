#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"
#include "records/Forward.hpp"

#include <string>

// The web pages that the game refers to: terms, help, news. The design data name their addresses.
namespace App::WebViewManager
{

inline std::string WebRoot; // the base of relative addresses; ends with "/"

std::string GetUri(MstWebTypeEnum type); // absolute; empty when there is no such page
std::string GetUri(const std::string& address);

// Shows the page, and ends when the player is back: from the device's browser that's at once. Without one the game shows
// the page's text by itself.
Routine Open(MstWebTypeEnum type);

} // namespace App::WebViewManager
