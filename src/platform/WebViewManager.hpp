#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"
#include "platform/WebViewWindow.hpp"
#include "records/Forward.hpp"

#include <string>

// The web pages that the game refers to: terms, help, news. The design data name their addresses.
namespace App::WebViewManager
{

inline std::string WebRoot; // the base of relative addresses; ends with "/"

std::string GetUri(MstWebTypeEnum type); // absolute; empty when there is no such page
std::string GetUri(const std::string& address);

// Shows the page over any screen, and ends when it was closed. Without a title it has that of the page.
//   co_yield WebViewManager::Open(title, {.Uri = WebViewManager::GetUri(MstWebTypeEnum::GachaPercentage)});
Routine Open(std::string title, WebViewWindow::Setting webViewSetting);
Routine Open(MstWebTypeEnum type);

} // namespace App::WebViewManager
