#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/shop_names.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// An exchange as the player sees it now: what so many of it cost and bring, and how many there may be.
struct ShopExchangeData
{
    struct ItemData
    {
        std::string Name, OneLineName;
        Ref<Shared::ItemModel> ItemModel;
        int64_t BeforeCount = 0, AfterCount = 0; // held
    };

    ItemData Need; // its item's count is the price of all of them
    ItemData Exchange; // its item's count is what one exchange gives
    int64_t BeforeExchangeCount = 0, AfterExchangeCount = 0; // left at this price; only where there is a limit
    int64_t ExchangeCount = 0; // made so far
    int64_t NeedItemMaxCount = 0; // the price of as many as the player can choose
    int64_t ExchangeLimit = 0; // how many the player can choose: never more than one price allows
    bool ExchangeNoLimit = false;
    int64_t CurrentRate = 0; // what the last one of this request costs
    Ref<const MstShopExchangeItemRecord> Record;
    int64_t RequestCount = 0; // 0 once it is sold out

    int64_t NeedItemCount() const { return Need.BeforeCount - Need.AfterCount; }
    int64_t ExchangeItemCount() const { return Exchange.AfterCount - Exchange.BeforeCount; }

    ShopExchangeData(
        Ref<const MstShopExchangeItemRecord> record, int64_t requestCount, const QueryContext& context = {});
};

} // namespace App
