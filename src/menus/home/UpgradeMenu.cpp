/*
 * Runs the upgrade overlay: signs are set once at creation, one clip opens it, another closes it,
 * and its removal is left to whoever set CloseUpgradeMenu.
 */
#include "menus/home/UpgradeMenu.hpp"

#include "hub/style/Styles.hpp"
#include "records/master/home.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(UpgradeMenu)

void UpgradeMenu::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_simpleAnimation, _buttons, _weaponCustomBalloon, _backButton));
}

void UpgradeMenu::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &UpgradeMenu::OnTapBack});
    UIUtil::SetDisplay(_weaponCustomBalloon, AppPrefs::GetWeaponCustomBalloon());
    _buttons->Initialize();
    _buttons->Find(MstHomeButtonTypeEnum::RarityBreak)->SetComBadge(Hub<Styles>()->CheckRarityBreakBadge(false));
}

Routine UpgradeMenu::Open()
{
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Default");
    // Set after the clip, so IsOpen stays false while it plays.
    _isOpen = true;
}

Routine UpgradeMenu::Close()
{
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Out");
    // Must come last: the callback may destroy this menu.
    CloseUpgradeMenu();
}

} // namespace App
