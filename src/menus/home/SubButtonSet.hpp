#pragma once
#include "engine/Template.hpp"
#include "menus/home/UpgradeMenu.hpp"

namespace App
{

// The crew, its gear and the shops. One button opens a small menu of its own.
class SubButtonSet final : public HomeButtonSet
{
public:
    Callback<bool()> OpenUpgradeMenu; // whether that menu may open
    Callback<void()> CloseUpgradeMenu; // it has gone

    void Initialize(const Handle<SceneObject>& menuParent);
    void SetBadge(bool isTutorial);
    bool GetAnyBadgeActive() const;
    void SetUpgradeButton(bool enable);
    Handle<UpgradeMenu> GetUpgradeMenu() const { return _upgradeMenu; } // while it is there
    void ForceUpgradeMenuOpen(); // at once, without asking
    Routine WaitUpgradeMenuOpen(); // opens it if need be

private:
    void Bind(SceneFields& fields) override;
    void OnTap(MstHomeButtonTypeEnum type) override;
    Handle<UpgradeMenu> CreateUpgradeMenu();

    Ref<const Template> _upgradeMenuPrefab;
    Handle<UpgradeMenu> _upgradeMenu;
    Handle<SceneObject> _menuParent;
};

} // namespace App
