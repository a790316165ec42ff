#pragma once
#include "bond/BondChangeDestiny.hpp"
#include "camp/windows/CampMessageWindow.hpp"
#include "camp/windows/CampStoryInfoWindow.hpp"
#include "ui/RectTransInOut.hpp"

namespace App
{

// A button of the camp's menu, with a dot when something is new.
class CampMenuIcon final : public QelComponent
{
public:
    Callback<void()> OnClick;
    void SetBadge(bool onOff) { _badge->SetActive(onOff); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _badge)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<SceneObject> _badge;
};

// What lies over a camp: the ways to the record book and out, the choice of cooks, and the windows. It does nothing by
// itself and tells what was tapped.
class CampMenu final : public QelComponent
{
public:
    Callback<void(CampWork::MenuButton)> OnClickMenu;
    Callback<void(bool isDecide)> OnClickCooking;
    bool OpenSubMenu = false;

    CampMessageWindow& MessageWindow() { return *_messageWindow; }

    void SetMenuButton(bool onOff);
    void SetCookingMenu(bool onOff);
    void SetCookingDecideButtonEnable(bool onOff);
    void SetupBondTeamGauge(int64_t worldLayerId);
    void SetBondTeamGauge(bool onOff) { UIUtil::SetDisplay(_bondTeamGauge, onOff); }
    void SetKeywordListNewIcon(bool onOff);
    void SetDisplayExit(bool onOff) { UIUtil::SetDisplay(_exitIcon, onOff); }
    void SetDisplayStoryInfoWindow(CampStoryInfoWindow::Setting setting);
    void CloseStoryInfoWindow();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void OnClickTopButton();
    void OnClickMenuBackButton();

    Handle<SceneObject> _topRoot, _subRoot, _menuBackRoot, _cookingMessage, _cookingButtons, _cookingDecideEff;
    Handle<AppButton> _menuBackButton, _cookingCancelButton, _cookingDecideButton;
    Handle<RectTransInOut> _rectInOutTop, _rectInOutSub;
    Handle<CampMenuIcon> _openIcon, _varnelIcon, _exitIcon;
    Handle<CampMessageWindow> _messageWindow;
    Handle<CampStoryInfoWindow> _storyInfoWindow;
    Handle<BondTeamGauge> _bondTeamGauge;
    BackKeyUtil _backKey;
};

} // namespace App
