/*
 * Finds the primary model of a weapon and loads that model's picture, or hides the image if there
 * is none.
 */
#include "kit/icons/WeaponIcon.hpp"

#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponIcon)

void WeaponIcon::Initialize(int64_t weaponId)
{
    Request(weaponId);
    _isInit = true;
}

void WeaponIcon::Load(int64_t weaponId)
{
    const MasterdataAccessor& master = Master();
    const auto model = GetPrimaryWeaponModel(master.Get<MstWeaponRecord>().Get(weaponId), master);
    if (model && model->Id >= 1)
        return SpriteManager::SetWeaponIcon(_iconImage, model->Id, _loadInfo);
    // A load for an earlier weapon may still be under way, and must not bring its picture back
    // once the image is hidden.
    _loadInfo.Cancel();
    UIUtil::SetDisplay(_iconImage, false);
}

void WeaponIcon::SetColor(Colour colour) { UIUtil::SetColor(_iconImage, colour); }

} // namespace App
