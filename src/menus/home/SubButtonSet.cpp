/*
 * Adds to the home button set an Upgrade button that opens an overlay instead of leaving the
 * scene. OnTap asks the owner through OpenUpgradeMenu, then CreateUpgradeMenu builds the menu
 * under _menuParent and hands it this set's callbacks. _upgradeMenu is filled from creation until
 * the menu's close callback, and the other methods use it to tell whether the menu is there.
 */
#include "menus/home/SubButtonSet.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "hub/style/Styles.hpp"
#include "records/master/home.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(SubButtonSet)

void SubButtonSet::Bind(SceneFields& fields)
{
    HomeButtonSet::Bind(fields);
    fields.Bind(NAMED(_upgradeMenuPrefab));
}

void SubButtonSet::Initialize(const Handle<SceneObject>& menuParent)
{
    _menuParent = menuParent;
    HomeButtonSet::Initialize();
}

void SubButtonSet::SetBadge(bool isTutorial)
{
    ShowNews(!isTutorial);
    const bool canUpgrade = AppPrefs::GetWeaponCustomBalloon() || Hub<Styles>()->CheckRarityBreakBadge(false);
    // The set must contain an Upgrade button, and likewise one for each Gacha or Shop balloon
    // below.
    Find(MstHomeButtonTypeEnum::Upgrade)->SetComBadge(!isTutorial && canUpgrade);
    for (const auto& balloon : isTutorial ? List<Ref<const MstHomeBalloonRecord>>() : GetCurrentBalloon())
        if (balloon->ButtonType == MstHomeButtonTypeEnum::Gacha || balloon->ButtonType == MstHomeButtonTypeEnum::Shop)
            Find(balloon->ButtonType)->SetBalloon(balloon->Text);
}

bool SubButtonSet::GetAnyBadgeActive() const { return Find(MstHomeButtonTypeEnum::Upgrade)->GetBadgeActive(); }

void SubButtonSet::SetUpgradeButton(bool enable)
{
    if (_upgradeMenu)
        _upgradeMenu->GetButtons()->SetButton(enable);
}

void SubButtonSet::OnTap(MstHomeButtonTypeEnum type)
{
    if (type != MstHomeButtonTypeEnum::Upgrade)
        return HomeButtonSet::OnTap(type);
    // The owner is asked last, and only while no menu exists: its yes may already have changed its
    // state, as in CommonMenuObject.
    if (AppTimeUtil::CheckReloginDialog())
        OnRelogin();
    else if (!_upgradeMenu && OpenUpgradeMenu())
        CreateUpgradeMenu()->Show();
}

void SubButtonSet::ForceUpgradeMenuOpen() { CreateUpgradeMenu()->ForceOpen(); }

Handle<UpgradeMenu> SubButtonSet::CreateUpgradeMenu()
{
    _upgradeMenu = Instantiate<UpgradeMenu>(_upgradeMenuPrefab, _menuParent);
    // Taken over at creation, so both callbacks have to be set before the menu is opened.
    _upgradeMenu->GetButtons()->OnTranslateScene = OnTranslateScene;
    _upgradeMenu->GetButtons()->OnRelogin = OnRelogin;
    _upgradeMenu->CloseUpgradeMenu = {this, [this]
        {
            // The handle is cleared before the owner is told, so the owner already finds
            // GetUpgradeMenu empty.
            _upgradeMenu->GetSceneObject()->Destroy();
            _upgradeMenu = nullptr;
            CloseUpgradeMenu();
        }};
    return _upgradeMenu;
}

Routine SubButtonSet::WaitUpgradeMenuOpen()
{
    if (!_upgradeMenu)
        OnTap(MstHomeButtonTypeEnum::Upgrade);
    // Also ends when the menu was refused or closes meanwhile, so returning is no proof of an open
    // menu.
    while (_upgradeMenu && !_upgradeMenu->IsOpen())
        co_yield Frame{};
}

} // namespace App
