#pragma once
#include "core/StateMachine.hpp"
#include "menus/home/HomeHeader.hpp"
#include "menus/home/SubButtonSet.hpp"
#include "ui/BackKey.hpp"

#include <array>

namespace App
{

// The side menu: from any screen to any other one. It only tells what the player wants; its screen says when it may
// open, and may have a say in the rest.
//   _menu->Initialize({.OpenCommonMenu = {this, &Shop::OpenMenu}});
class CommonMenuObject final : public QelComponent
{
public:
    struct Setting
    {
        Callback<void()> OpenCommonMenu; // a tap on it; the screen answers with Show()
        Callback<void()> CloseCommonMenu; // the same, with Hide(); none: it closes by itself
        Callback<void(Way way)> OnTranslation; // none: it goes there
    };

    void Initialize(const Setting& setting);
    void Show();
    void Hide();
    bool IsClose() const { return _stateMachine.IsState(State::Close); }
    void ForceClose() { OnTapClose(); } // asks the screen, as a tap does
    Routine WaitOpen();
    Routine WaitUpgradeOpen() { return _subMenu->WaitUpgradeMenuOpen(); }

    Handle<AppButton> GetOpenButton() const { return _openButton; }
    Handle<AppButton> GetTargetButton(MstHomeButtonTypeEnum type) const; // of an entry; none while it isn't there
    Routine FocusButton(MstHomeButtonTypeEnum type, Callback<void()> onClick); // leaves nothing but that entry to tap

private:
    enum class State
    {
        Close,
        In,
        Open,
        Out,
        ShowDialog,
        Upgrade // the small menu over this one has the input
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void WhenDisabled() override { _backKey.Pop(this); }

    Routine UpdateClose();
    Routine UpdateIn();
    Routine UpdateOpen();
    Routine UpdateOut();
    Routine UpdateShowDialog();

    void ShowNews();
    void OnTapOpen();
    void OnTapClose();
    void OnTapHome();
    void ShowDialog(const Callback<Routine()>& dialog);
    bool OpenUpgradeMenu();
    void CloseUpgradeMenu();
    std::array<HomeButtonSet*, 3> GetButtonSets() const; // the last one only while the upgrade menu is there

    Handle<MainButtonSet> _mainMenu;
    Handle<SubButtonSet> _subMenu;
    Handle<SceneObject> _openedUi, _closedUi; // the clips switch between them
    Handle<AppButton> _backGround, _openButton, _closeButton, _homeButton;
    Handle<SceneObject> _nullWindow; // below which the upgrade menu opens
    Handle<CommonBadge> _commonBadge;
    Handle<ClipPlayer> _animation; // "Default", "In", "Loop", "Out"
    Handle<HomeHeader> _homeHeader;

    StateMachine<State> _stateMachine{State::Close};
    Setting _setting;
    Callback<Routine()> _dialog;
    int64_t _newsOf = 0; // after how many changes of the player's data; 0 while its screen hasn't set it up
    BackKeyUtil _backKey;
};

} // namespace App
