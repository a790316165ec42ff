#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/item_names.hpp"
#include "records/master/weapon_names.hpp"
#include "records/user/item_model_names.hpp"

namespace Shared
{

Ref<ItemModel> CreateItemModel(const MstRewardRecord* reward); // none for a reward of type Invalid
Ref<const MstWeaponRecord> GetWeaponRecord(const MstRewardRecord* reward, const MasterdataAccessor& master);

} // namespace Shared
