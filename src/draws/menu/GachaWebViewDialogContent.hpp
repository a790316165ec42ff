#pragma once
#include "dialogs/Dialog.hpp"
#include "engine/Coroutine.hpp"
#include "platform/web/WebViewWindow.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// Who is at the counter, and how likely each of them is: two pages, of which one is open.
class GachaWebViewDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(int64_t gachaId) { _gachaId = gachaId; }
    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }
    void Click(Dialog::ButtonType) override { ClosePage(); }
    void Close(Dialog::ButtonType) override { ClosePage(); }

private:
    enum class TabType
    {
        Pickup,
        Percentage
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_pickupTab, _percentageTab, _srcWebView, _pages)); }
    void WhenCreated() override;
    void WhenStarted() override { _show.Start(ShowPage(TabType::Pickup)); }
    void EachFrame() override { _show.Update(); }

    Routine ShowPage(TabType tab); // until it is closed, and the dialog with it
    void ChangeTab(TabType tab);
    std::string GetUri(TabType tab) const;
    void ClosePage();

    Handle<AppToggle> _pickupTab, _percentageTab;
    Ref<const Template> _srcWebView;
    Handle<SceneObject> _pages;

    Handle<WebViewWindow> _webView;
    Handle<Dialog> _parentDialog;
    TabType _curTabType = TabType::Pickup;
    int64_t _gachaId = 0;
    Coroutine _show;
};

} // namespace App
