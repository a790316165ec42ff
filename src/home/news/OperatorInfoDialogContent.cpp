/*
 * Runs a notice board with three tabs that share one place for a web page. Initialize sets the
 * badges, picks the first tab and starts ShowPage in _show, which EachFrame drives. ShowPage
 * builds a page for _tab and waits until it is closed, then closes the board. ChangeTab starts
 * ShowPage afresh for another tab, while Follow hands a link to the caller and closes the page,
 * which ends the board through that same wait.
 */
#include "home/news/OperatorInfoDialogContent.hpp"

#include "core/time/TimeUtil.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/home/HomeState.hpp"
#include "platform/WebViewManager.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(OperatorInfoDialogContent)

namespace
{

// The place in this array is also the index into _tabs and _badges, so the order must match the
// one bound in the scene.
constexpr std::array Types{MstWebTypeEnum::InfoUpdate, MstWebTypeEnum::InfoEvent, MstWebTypeEnum::InfoBug};
constexpr float BetweenPages = 0.5f;

} // namespace

Routine OperatorInfoDialogContent::Show(Setting setting)
{
    const auto dialog = MakeRef<Dialog::Setting>(std::string(), "home/OperatorInfo");
    dialog->EnableHeader = false;
    dialog->ButtonSet = Dialog::ButtonSetType::None;
    dialog->InitializeContent<OperatorInfoDialogContent>(std::move(setting));
    return DialogManager::OpenModal(dialog);
}

void OperatorInfoDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_tabs, _badges, _pages, _srcWebView, _closeButton));
}

void OperatorInfoDialogContent::WhenCreated()
{
    UIUtil::AddListener(_closeButton, {this, [this] { _parentDialog->ForceClose(); }});
}

void OperatorInfoDialogContent::Initialize(Setting setting)
{
    _setting = std::move(setting);
    SetBadge(); // of what came since the last look, which is over now
    AppPrefs::SetOperatorInfoLastCheckTime(TimeUtil::ServerTime());
    // A FirstInfoType that is not among Types leaves _tab at 0, the first tab.
    for (size_t i = 0; i < Types.size(); ++i)
        if (Types[i] == _setting.FirstInfoType)
            _tab = i;
    for (size_t i = 0; i < Types.size(); ++i)
    {
        _tabs[i]->SetIsOn(i == _tab, false);
        UIUtil::AddListener(_tabs[i],
            {this, [this, i](bool isOn)
                {
                    if (isOn)
                        ChangeTab(i);
                }});
    }
    _show.Start(ShowPage());
}

void OperatorInfoDialogContent::EachFrame()
{
    DialogContent::EachFrame();
    _show.Update();
}

void OperatorInfoDialogContent::SetBadge()
{
    const auto news = Hub<HomeState>()->GetNewMarkWebInfoTabs();
    const auto isNew = [&](MstWebTypeEnum type)
    { return std::ranges::any_of(news, [type](const auto& tab) { return tab.InfoType == type; }); };
    // The InfoUpdate tab is marked when there is news of whatever type; the other two need news of
    // their own.
    for (size_t i = 0; i < Types.size(); ++i)
        UIUtil::SetDisplay(_badges[i], Types[i] == MstWebTypeEnum::InfoUpdate ? !news.empty() : isNew(Types[i]));
}

Routine OperatorInfoDialogContent::ShowPage()
{
    if (_page)
    {
        _page->OnClose();
        co_yield Frame();
        _page->GetSceneObject()->Destroy();
        co_yield Seconds{BetweenPages};
    }
    _page = Instantiate<WebViewWindow>(_srcWebView, _pages);
    _tabs[_tab]->SetIsOn(true, false);
    co_yield _parentDialog->WaitAllowUserInput();
    // Taken out of the setting, so that a later change of tab loads the tab's own page.
    const std::string first = std::exchange(_setting.FirstUri, {});
    if (!_page->IsClosed())
        _page->Load({.Uri = first.empty() ? WebViewManager::GetUri(Types[_tab]) : WebViewManager::GetUri(first),
            .EnableRetryCancel = true,
            .OnReceiveCustomSchemeInfo = {this, &OperatorInfoDialogContent::Follow}});
    while (!_page->IsClosed())
        co_yield Frame();
    _parentDialog->ForceClose();
}

void OperatorInfoDialogContent::ChangeTab(size_t tab)
{
    if (tab == _tab)
        return;
    // Going from tab 0 to 2, toggle 0 is put back on here, and ShowPage turns on toggle 2 after
    // the old page is destroyed. If the page is still loading, the tap is dropped and toggle 0
    // simply stays on.
    _tabs[_tab]->SetIsOn(true, false); // until its page has gone
    if (!IsPageThere())
        return;
    _page->SetIgnorePageMove(true);
    _tab = tab;
    _show.Start(ShowPage());
}

void OperatorInfoDialogContent::Follow(WebViewDefine::CustomSchemeInfo info)
{
    if (!IsPageThere())
        return;
    _setting.OnReceiveCustomSchemeInfo(info);
    _page->OnClose();
}

} // namespace App
