#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/Forward.hpp"

namespace Shared
{

Ref<ItemModel> CreateItemModel(const MstRewardRecord* reward); // none for a reward of type Invalid
Ref<const MstWeaponRecord> GetWeaponRecord(const MstRewardRecord* reward, const MasterdataAccessor& master);

} // namespace Shared
