/*
 * Adds up what gear would give and writes the sums into labels. Weapons give the three scrap
 * colours and accessories give gold; both end in one DismantleYield, which the view only formats.
 */
#include "gear/checks/DismantleYield.hpp"

#include "base/Format.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/rules/weapon/CalcWeaponDismantle.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DismantleYieldView)

DismantleYield DismantleYield::Of(
    const List<Ref<WeaponData>>& weapons, const List<Ref<AccessoryData>>& accessories, const MasterdataAccessor& master)
{
    DismantleYield yield;
    // Results that aren't weapon materials are passed over, so Gold comes from the accessories
    // alone.
    for (const auto& item : CalcWeaponDismantle::GetResult(master, weapons))
        if (item->ItemType == MstItemTypeEnum::WeaponMaterial)
            switch (MstWeaponMaterialEnum(item->ItemId))
            {
            case MstWeaponMaterialEnum::Blue: yield.Blue += item->ItemCount; break;
            case MstWeaponMaterialEnum::Green: yield.Green += item->ItemCount; break;
            case MstWeaponMaterialEnum::Red: yield.Red += item->ItemCount; break;
            default: break;
            }
    // Two accessories selling for 100 and 250 make 350 Gold; one without a master record adds
    // nothing.
    for (const auto& accessory : accessories)
        if (const auto record = GetAccessoryRecord(accessory, master))
            yield.Gold += record->SellingPrice;
    return yield;
}

void DismantleYieldView::Show(const DismantleYield& yield)
{
    // Groups thousands and keeps a lone zero: 1234567 becomes 1,234,567, and 0 stays 0.
    const auto show = [](Label* label, int64_t num) { UIUtil::SetText(label, Format("{0:#,0}", {num})); };
    show(_goldNum, yield.Gold);
    show(_blueNum, yield.Blue);
    show(_greenNum, yield.Green);
    show(_redNum, yield.Red);
}

} // namespace App
