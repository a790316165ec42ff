#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/shop_names.hpp"
#include "records/user/item_model_names.hpp"

namespace Shared
{

// What the next exchanges of an item cost together. The price rises with those already made.
Ref<ItemModel> GetNeedItemModel(const MstShopExchangeItemRecord& item, const MasterdataAccessor& master,
    int64_t exchangedCount, int64_t requestCount);

// Where a character's panel points are to be had now: for any of its styles' stars of fate, or for those of one style.
List<Ref<const MstShopExchangeItemRecord>> GetPPItemShopRecord(
    const MasterdataAccessor& master, int64_t charaId, Time now);
Ref<const MstShopExchangeItemRecord> GetPPItemShopRecordForStyle(
    const MasterdataAccessor& master, int64_t styleId, Time now);

// Where a style can be ordered now.
Ref<const MstShopExchangeItemRecord> GetJoinOrderShopRecord(
    const MasterdataAccessor& master, int64_t styleId, Time now);

} // namespace Shared
