/*
 * Shows two web pages of a draw behind two tabs, one at a time. ShowPage replaces the window,
 * loads the page, waits until it is closed and then closes the dialog. ChangeTab starts that
 * routine anew for the other tab. The dialog's buttons merely close the page, and the waiting
 * routine does the rest.
 */
#include "draws/menu/GachaWebViewDialogContent.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/gacha.hpp"
#include "records/master/web.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaWebViewDialogContent)

void GachaWebViewDialogContent::WhenCreated()
{
    const auto bind = [this](AppToggle* tab, TabType type)
    {
        UIUtil::AddListener(tab,
            {this, [this, type](bool isOn)
                {
                    if (isOn)
                        ChangeTab(type);
                }});
    };
    bind(_pickupTab, TabType::Pickup);
    bind(_percentageTab, TabType::Percentage);
}

std::string GachaWebViewDialogContent::GetUri(TabType tab) const
{
    const std::string uri =
        WebViewManager::GetUri(tab == TabType::Pickup ? MstWebTypeEnum::GachaPickup : MstWebTypeEnum::GachaPercentage);
    if (uri.empty())
        return "";
    if (tab == TabType::Percentage)
        return uri + "?gachaId=" + std::to_string(_gachaId);
    return uri + FieldOf(Master().Get<MstGachaRecord>().Get(_gachaId), &MstGachaRecord::PickupWebUrl);
}

Routine GachaWebViewDialogContent::ShowPage(TabType tab)
{
    _curTabType = tab;
    if (_webView)
        _webView->GetSceneObject()->Destroy();
    _webView = Instantiate<WebViewWindow>(_srcWebView, _pages);
    if (_parentDialog)
        co_yield _parentDialog->WaitAllowUserInput();
    // Checked again, since the window may have been closed during the wait above.
    if (_webView && !_webView->IsClosed())
        _webView->Load({.Uri = GetUri(tab), .EnableRetryCancel = true});
    while (_webView && !_webView->IsClosed())
        co_yield Frame();
    if (_parentDialog)
        _parentDialog->ForceClose();
}

void GachaWebViewDialogContent::ChangeTab(TabType tab)
{
    // Switching a tab back on below may call this again with the current tab, and that call ends
    // here.
    if (tab == _curTabType)
        return;
    // While a page is still loading the change is refused, and the toggle returns to the page that
    // is open.
    if (_webView && (_webView->IsLoadFinished() || _webView->IsError()))
        _show.Start(ShowPage(tab));
    else
        (_curTabType == TabType::Pickup ? _pickupTab : _percentageTab)->SetIsOn(true);
}

void GachaWebViewDialogContent::ClosePage()
{
    if (_webView)
        _webView->OnClose();
}

} // namespace App
