/*
 * Ties a web window to the dialog around it: it waits until the dialog takes input, loads the
 * page, then watches for the window's closing. The dialog's buttons only close the window; the
 * idle step sees that and closes the dialog.
 */
#include "platform/web/WebViewDialogContent.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(WebViewDialogContent)

void WebViewDialogContent::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &WebViewDialogContent::UpdateWait});
    _stateMachine.Register(State::Idle, {this, &WebViewDialogContent::UpdateIdle});
}

void WebViewDialogContent::Initialize(Setting setting)
{
    _setting = std::move(setting);
    _stateMachine.Next(State::Wait);
}

Routine WebViewDialogContent::UpdateWait()
{
    while (_parentDialog && !_webView->IsClosed() && !_parentDialog->IsAllowUserInput())
        co_yield Frame{};
    // A window closed during the wait must not load, as Load would clear its closed flag again.
    if (!_webView->IsClosed())
    {
        _webView->SetTitleAbove(_parentDialog ? _parentDialog->GetTitle() : "");
        _webView->Load(_setting.WebViewSetting);
    }
    _stateMachine.Next(State::Idle);
}

Routine WebViewDialogContent::UpdateIdle()
{
    while (!_webView->IsClosed())
        co_yield Frame{};
    if (_parentDialog)
        _parentDialog->ForceClose();
    _stateMachine.Next(State::Finish);
}

void WebViewDialogContent::CloseWindow()
{
    if (_webView)
        _webView->OnClose();
}

} // namespace App
