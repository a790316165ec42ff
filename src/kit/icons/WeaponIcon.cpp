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
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto model = GetPrimaryWeaponModel(master.Get<MstWeaponRecord>().Get(weaponId), master);
    if (!model || model->Id < 1 || model->Id == _loadingWeaponModelId)
        return;
    _loadInfo.Cancel();
    _loadingWeaponModelId = model->Id;
    SpriteManager::SetWeaponIcon(_iconImage, model->Id, _loadInfo);
}

void WeaponIcon::SetColor(Colour colour) { UIUtil::SetColor(_iconImage, colour); }

} // namespace App
