/*
 * Opens a workshop in its dismantling mode. Spirits have a request type of their own, while
 * weapons and accessories share one and differ in the mode.
 */
#include "gear/MakeRoom.hpp"

#include "gear/WeaponCustomUtil.hpp"

namespace App
{

Routine ShowDismantling(WorkshopRoots roots, MstItemTypeEnum kind)
{
    using WeaponMode = WeaponCustomRequest::CustomOpenSetting::CustomMode;
    // Whatever is neither Spirit nor Accessory is opened as DismantleWeapon.
    if (kind != MstItemTypeEnum::Spirit)
        return WeaponCustomUtil::ShowCanvas(std::move(roots),
            kind == MstItemTypeEnum::Accessory ? WeaponMode::DismantleAccessory : WeaponMode::DismantleWeapon);
    const auto request = MakeRef<SpiritCustomRequest::CustomOpenSetting>();
    request->CustomOpenMode = SpiritCustomRequest::CustomOpenSetting::CustomMode::Dismantle;
    return ShowWorkshop<SpiritCustomRequest>(std::move(roots), request);
}

} // namespace App
