/*
 * Holds a web window as the content of a dialog: Setup and Initialize bring the dialog and the
 * settings, and EachFrame drives the states that load the page and end both.
 */
#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"
#include "platform/web/WebViewWindow.hpp"

namespace App
{

// A page in a dialog. Closing one closes the other.
class WebViewDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        WebViewWindow::Setting WebViewSetting;
    };

    void Initialize(Setting setting);
    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }
    void Click(Dialog::ButtonType) override { CloseWindow(); }
    void Close(Dialog::ButtonType) override { CloseWindow(); }

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Finish
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_webView)); }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateWait();
    Routine UpdateIdle();
    // Doesn't touch the dialog; UpdateIdle notices the closed window and closes it.
    void CloseWindow();

    Handle<WebViewWindow> _webView;
    Setting _setting;
    // May be empty: the page then loads without waiting and with an empty title.
    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
