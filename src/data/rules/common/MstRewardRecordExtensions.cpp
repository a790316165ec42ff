/*
 * Turns a reward row into an item model, or into the master row of its weapon; both give null
 * without a reward.
 */
#include "data/rules/common/MstRewardRecordExtensions.hpp"

#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

namespace Shared
{

Ref<ItemModel> CreateItemModel(const MstRewardRecord* reward)
{
    if (!reward || reward->ItemType == MstItemTypeEnum::Invalid)
        return nullptr;
    return MakeRef<ItemModel>(
        ItemModel{.ItemType = reward->ItemType, .ItemId = reward->ItemId, .ItemCount = reward->ItemCnt});
}

Ref<const MstWeaponRecord> GetWeaponRecord(const MstRewardRecord* reward, const MasterdataAccessor& master)
{
    if (!reward || reward->ItemType != MstItemTypeEnum::Weapon)
        return nullptr;
    // ItemId is looked up as a weapon's key here, so the type has to be checked first.
    return master.Get<MstWeaponRecord>().Get(reward->ItemId);
}

} // namespace Shared
