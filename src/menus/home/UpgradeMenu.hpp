#pragma once
#include "dialogs/Screen.hpp"
#include "menus/home/HomeButtonSet.hpp"

namespace App
{

// Four ways of growing stronger. It lies over the screen whose button opened it.
class UpgradeMenu final : public Screen
{
public:
    Callback<void()> CloseUpgradeMenu; // it may go now

    void Show() { Do({this, &UpgradeMenu::Open}); }
    void ForceOpen() { _isOpen = true; } // without the clip
    bool IsOpen() const { return _isOpen && IsIdle(); }
    Handle<HomeButtonSet> GetButtons() const { return _buttons; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Do({this, &UpgradeMenu::Close}); }
    Routine Open();
    Routine Close();

    Handle<ClipPlayer> _simpleAnimation; // "Default", "Out"
    Handle<HomeButtonSet> _buttons;
    Handle<SceneObject> _weaponCustomBalloon;
    Handle<AppButton> _backButton;
    bool _isOpen = false;
};

} // namespace App
