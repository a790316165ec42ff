/*
 * Shows and hides the parts of the camp's menu and passes taps on through callbacks, which
 * CampSystem fills in. The top row and the sub menu trade places, with OpenSubMenu as the one
 * record of which is out. The choice of cooks has its own message and buttons, and the back key
 * stands for its cancel button. Both register the key under this menu as owner and take it back
 * when they close.
 */
#include "camp/CampMenu.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/bond/Bonds.hpp"

namespace App
{

HOVRA_COMPONENT(CampMenuIcon)
HOVRA_COMPONENT(CampMenu)

void CampMenuIcon::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnClick(); }});
}

void CampMenu::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_topRoot, _subRoot, _menuBackRoot, _cookingMessage, _cookingButtons, _cookingDecideEff,
        _menuBackButton, _cookingCancelButton, _cookingDecideButton, _rectInOutTop, _rectInOutSub, _openIcon,
        _varnelIcon, _exitIcon, _messageWindow, _storyInfoWindow, _bondTeamGauge));
}

// The menu starts closed, to match OpenSubMenu: the top row is in, the sub menu out and the back
// button hidden. The roots of both are then switched off, so nothing of this shows before
// SetMenuButton(true).
void CampMenu::WhenCreated()
{
    SetBondTeamGauge(false);
    SetCookingMenu(false);
    UIUtil::SetDisplay(_menuBackRoot, false);
    UIUtil::AddListener(_menuBackButton, {this, &CampMenu::OnClickMenuBackButton});
    UIUtil::AddListener(_cookingCancelButton, {this, [this] { OnClickCooking(false); }});
    UIUtil::AddListener(_cookingDecideButton, {this, [this] { OnClickCooking(true); }});
    _openIcon->OnClick = {this, &CampMenu::OnClickTopButton};
    _exitIcon->OnClick = {this, [this] { OnClickMenu(CampWork::MenuButton::Rest); }};
    _varnelIcon->OnClick = {this, [this]
        {
            AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Fix);
            OnClickMenu(CampWork::MenuButton::Varnel);
        }};
    _rectInOutTop->SetDisplay(true);
    _rectInOutSub->SetDisplay(false);
    SetMenuButton(false);
}

void CampMenu::WhenStarted()
{
    UIUtil::SetDisplay(_messageWindow, false);
    UIUtil::SetDisplay(_storyInfoWindow, false);
}

// ---- the menu

void CampMenu::OnClickTopButton()
{
    // A tap while the sub menu or the message window is open is dropped, which also keeps the back
    // key from being pushed twice.
    if (OpenSubMenu || _messageWindow->IsOpen)
        return;
    OpenSubMenu = true;
    _backKey.Push(this, {this, &CampMenu::OnClickMenuBackButton});
    UIUtil::SetDisplay(_menuBackRoot, true);
    _rectInOutTop->Show(false);
    _rectInOutSub->Show(true);
}

void CampMenu::OnClickMenuBackButton()
{
    // The button and the back key both lead here, so a second call after closing must not pop the
    // key or play the slide again.
    if (!OpenSubMenu)
        return;
    OpenSubMenu = false;
    _backKey.Pop(this);
    UIUtil::SetDisplay(_menuBackRoot, false);
    _rectInOutTop->Show(true);
    _rectInOutSub->Show(false);
}

void CampMenu::SetMenuButton(bool onOff)
{
    UIUtil::SetDisplay(_topRoot, onOff);
    UIUtil::SetDisplay(_subRoot, onOff);
}

void CampMenu::SetKeywordListNewIcon(bool onOff)
{
    _openIcon->SetBadge(onOff);
    _varnelIcon->SetBadge(onOff);
}

void CampMenu::SetupBondTeamGauge(int64_t worldLayerId)
{
    // Setting up also shows the gauge; whoever wants it later has to hide it afterwards, as
    // CampSystem does.
    SetBondTeamGauge(true);
    _bondTeamGauge->Setup(Hub<Bonds>()->CreateSimpleBondTeamGaugeSetting(worldLayerId));
}

// ---- who cooks

void CampMenu::SetCookingMenu(bool onOff)
{
    UIUtil::SetDisplay(_cookingMessage, onOff);
    UIUtil::SetDisplay(_cookingButtons, onOff);
    // While cooks are chosen, the back key gives the same answer as the cancel button:
    // OnClickCooking(false).
    if (onOff)
        _backKey.Push(this, {this, [this] { OnClickCooking(false); }});
    else
        _backKey.Pop(this);
}

void CampMenu::SetCookingDecideButtonEnable(bool onOff)
{
    // The effect follows the button, so it glows only while a decision can be made.
    UIUtil::SetButtonInteractable(_cookingDecideButton, onOff);
    UIUtil::SetDisplay(_cookingDecideEff, onOff);
}

// ---- the windows

void CampMenu::SetDisplayStoryInfoWindow(CampStoryInfoWindow::Setting setting)
{
    UIUtil::SetDisplay(_storyInfoWindow, true);
    _storyInfoWindow->Setup(std::move(setting));
    // The message window stays open underneath and would otherwise take taps meant for the story
    // window; CloseStoryInfoWindow gives it its input back.
    _messageWindow->SetInputIgnore(true);
}

void CampMenu::CloseStoryInfoWindow()
{
    UIUtil::SetDisplay(_storyInfoWindow, false);
    _messageWindow->SetInputIgnore(false);
}

} // namespace App
