/*
 * Wires each button of the system menu to one of four outcomes: a dialog, a web page, a window
 * opened under _nullWindow, or a change of scene. Windows run through ShowWindow, which refreshes
 * the friend badge once they end. Leaving by the side menu goes through LeaveWindow, which first
 * closes whatever window is open and then tells the owner where to go. EachFrame looks at the same
 * child window to decide whether the side menu may be seen.
 */
#include "home/SystemMenu.hpp"

#include "home/HomeHooks.hpp"
#include "home/news/OperatorMessageListDialogContent.hpp"
#include "hub/home/HomeState.hpp"
#include "kit/players/TitleEditWindow.hpp"
#include "menus/OptionMenuDialogContent.hpp"
#include "menus/UserSupportMenuDialogContent.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/web.hpp"

namespace App
{

HOVRA_COMPONENT(SystemMenu)

void SystemMenu::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullWindow, _backButton, _toTitleButton, _profileButton, _titleButton, _albumButton,
        _musicButton, _rankingButton, _friendButton, _messageButton, _gemButton, _optionButton, _accountButton,
        _helpButton, _supportButton, _contactButton, _webButton, _friendBadge, _sideMenu));
}

void SystemMenu::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &SystemMenu::OnTapBack});
    OnTap(_optionButton, {Always, [] { return OptionMenuDialogContent::Show(); }});
    OnTap(_supportButton, {Always, [] { return UserSupportMenuDialogContent::Show(); }});
    OnTap(_messageButton, {Always, [] { return OperatorMessageListDialogContent::Show(); }});
    OnTap(_accountButton, HomeHooks::ShowAccount);
    OnTapPage(_helpButton, MstWebTypeEnum::GameHelp);
    OnTapPage(_contactButton, MstWebTypeEnum::Contact);
    OnTapPage(_webButton, MstWebTypeEnum::OfficialSite);
    OnTapWindow(_profileButton, HomeHooks::ShowPlayerProfile);
    OnTapWindow(_titleButton, {Always, [](SceneObject* parent) { return TitleEditWindow::Show(parent); }});
    OnTapWindow(_albumButton, HomeHooks::ShowAlbum);
    OnTapWindow(_rankingButton, HomeHooks::ShowRankingHistory);
    OnTapWindow(_friendButton, HomeHooks::ShowFriendList);
    OnTapWindow(_gemButton, HomeHooks::ShowGemInventory);
    OnTapLeave(_musicButton, SceneDefine::StaticScene::MusicRoom);
    OnTapLeave(_toTitleButton, SceneDefine::StaticScene::Title);
    ShowFriendBadge();
}

void SystemMenu::WhenStarted()
{
    // The side menu can be used while a window is open, so its way out goes through LeaveWindow
    // and not straight to OnTranslation.
    _sideMenu->Initialize({.OpenCommonMenu = {this, [this] { _sideMenu->Show(); }},
        .OnTranslation = {this, [this](Way way) { Run(LeaveWindow(std::move(way))); }}});
}

void SystemMenu::EachFrame()
{
    Screen::EachFrame();
    const auto window = GetWindow();
    // Hidden when no window is open, and also while one is busy.
    UIUtil::SetDisplay(_sideMenu, window && window->IsIdle());
}

// Takes the way by value, since the routine outlives the call that started it.
Routine SystemMenu::LeaveWindow(Way way)
{
    // The window is looked up anew each frame. A busy one is waited for, an idle one is told to go
    // back, and the loop ends when no Screen is left below _nullWindow.
    while (const auto window = GetWindow())
    {
        if (window->IsIdle())
            window->GoBack();
        co_yield Frame{};
    }
    OnTranslation(std::move(way));
}

void SystemMenu::ShowFriendBadge()
{
    _friendBadge->SetSimpleBadge(Hub<HomeState>()->GetHomeButtonInfo(MstHomeButtonTypeEnum::Friend).BadgeNum > 0);
}

void SystemMenu::OnTapWindow(AppButton* button, const Callback<Routine(SceneObject* parent)>& window)
{
    OnTap(button, {this, [this, window] { return ShowWindow(window); }});
}

Routine SystemMenu::ShowWindow(Callback<Routine(SceneObject* parent)> window)
{
    // Resumes after the window's routine has ended. The player may have dealt with friend requests
    // in there, so the badge is read again.
    co_yield window(_nullWindow);
    ShowFriendBadge();
}

void SystemMenu::OnTapPage(AppButton* button, MstWebTypeEnum page)
{
    OnTap(button, {Always, [page] { return WebViewManager::Open(page); }});
}

void SystemMenu::OnTapLeave(AppButton* button, SceneDefine::StaticScene scene)
{
    // This listener is added directly and not through OnTap, so it asks IsIdle itself; a tap while
    // the menu is busy is dropped.
    UIUtil::AddListener(button,
        {this, [this, scene]
            {
                if (IsIdle())
                    OnTranslation(scene);
            }});
}

} // namespace App
