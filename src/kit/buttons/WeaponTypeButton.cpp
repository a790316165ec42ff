/*
 * Sets up a button for one weapon category and passes its taps to the parent, which sets the mark;
 * the category id is kept so that the parent can tell the buttons apart.
 */
#include "kit/buttons/WeaponTypeButton.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponTypeButton)

void WeaponTypeButton::Initialize(const Handle<SceneObject>& parent, int64_t weaponTypeId, bool isCheck)
{
    _parent = parent;
    _weaponTypeId = weaponTypeId;
    _weaponTypeIcon->Initialize(weaponTypeId);
    SetCheckMark(isCheck);
    UIUtil::AddListener(_button, {this, &WeaponTypeButton::OnTap});
}

void WeaponTypeButton::OnTap()
{
    if (_parent)
        _parent->Send(&IEventSystemWeaponTypeButton::OnTapWeaponTypeButton, this);
}

void WeaponTypeButton::SetCheckMark(bool onOff) { UIUtil::SetDisplay(_checkMark, onOff); }

} // namespace App
