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
    const int64_t modelId = FieldOf(model, &MstWeaponModelRecord::Id);
    if (modelId == _loadingWeaponModelId)
        return;
    _loadInfo.Cancel();
    _loadingWeaponModelId = modelId;
    UIUtil::SetDisplay(_iconImage, false); // until its picture is there
    if (modelId >= 1)
        SpriteManager::SetWeaponIcon(_iconImage, modelId, _loadInfo);
}

void WeaponIcon::SetColor(Colour colour) { UIUtil::SetColor(_iconImage, colour); }

} // namespace App
