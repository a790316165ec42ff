#pragma once
#include "engine/Callback.hpp"
#include "platform/WebViewDefine.hpp"

#include <string>

namespace App
{

// Shows a page inside the game.
class WebViewWindow
{
public:
    struct Setting
    {
        std::string Uri;
        bool DisableAutoQuery = false; // else the page is told the time and the platform
        bool ShowSpinner = true; // while it loads
        bool EnableRetryCancel = false; // a page that doesn't come may be given up
        bool OpenLinksInExternalBrowser = false;
        std::string Cookie; // for the page's server
        Engine::Callback<void(WebViewDefine::CustomSchemeInfo)> OnReceiveCustomSchemeInfo;
        Engine::Callback<void(std::string uri, bool isSuccess)> OnPageFinished;

        bool IsValid() const { return !Uri.empty(); }
    };
};

} // namespace App
