#pragma once
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "platform/web/HovWebViewCustom.hpp"
#include "platform/web/WebViewDefine.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"

#include <string>

namespace App
{

// Shows a page inside the game, tells when it can't, and does what the page asks of the game. Its owner watches
// IsClosed.
class WebViewWindow final : public QelComponent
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
        Callback<void(WebViewDefine::CustomSchemeInfo)> OnReceiveCustomSchemeInfo;
        Callback<void(std::string uri, bool isSuccess)> OnPageFinished;

        bool IsValid() const { return !Uri.empty(); }
    };

    void Load(Setting setting);
    void SetTitleAbove(std::string title) { _webView->SetTitleAbove(std::move(title)); }
    void OnClose();
    void OnBack();
    void OnForward();

    bool IsLoadFinished() const { return _isLoadFinished; }
    bool IsClosed() const { return _isClosed; }
    bool IsError() const { return _isError; } // the player is being asked about one, or the address was none
    void SetIgnorePageMove(bool isOn); // back and forward are off

    static void SetCookie(const std::string& url, const std::string& cookie)
    {
        HovWebViewCustom::SetCookie(url, cookie);
    }
    static void ClearCookies() { HovWebViewCustom::ClearCookies(); }

private:
    enum class AutoHideStatus
    {
        None,
        Hide // a system dialog covers the screen
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override { _backKey.Push(this, {this, &WebViewWindow::OnClose}); }
    void WhenDisabled() override { _backKey.Pop(this); }
    void WhenDestroyed() override;
    void EachFrame() override;
    void ShowPage(bool isShown);
    void UpdateButtonStatus(bool forceOff);

    void OnPageStarted() { UpdateButtonStatus(true); }
    void OnPageFinished(int64_t statusCode, std::string url);
    void OnPageErrorReceived(int32_t code, std::string message);
    void OnClickRetryDialog(bool isRetry);
    void OnMessageReceived(HovWebViewCustom::Message message);
    void GoWeb(const HovWebViewCustom::Message& message);
    void LinkSnsAccount(const HovWebViewCustom::Message& message);
    void GoGacha(const HovWebViewCustom::Message& message);

    Handle<HovWebViewCustom> _webView;
    Handle<AppButton> _backButton, _forwardButton, _closeButton;
    Handle<SceneObject> _customSpinner;
    Handle<Label> _errorText;

    Setting _setting;
    BackKeyUtil _backKey;
    bool _isLoadFinished = false, _isClosed = false, _isError = false, _ignorePageMove = false;
    bool _showRequested = false; // the page is meant to be seen
    AutoHideStatus _autoHideStatus = AutoHideStatus::None;
};

} // namespace App
