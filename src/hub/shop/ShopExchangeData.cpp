/*
 * Works out what an exchange costs and brings from its master record, the exchanges already made
 * and what the player holds. The constructor does all of it once and fills plain fields, so the
 * result is a snapshot that doesn't follow later changes of the user data. CountAffordable keeps
 * the choice within one price tier, and the constructor turns its RuleError into an offer of
 * nothing.
 */
#include "hub/shop/ShopExchangeData.hpp"

#include "base/Log.hpp"
#include "data/rules/common/RuleError.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/shop.hpp"
#include "records/user/item.hpp"

#include <algorithm>
#include <limits>

namespace App
{

namespace
{

constexpr int64_t NoLimit = std::numeric_limits<int64_t>::max();
constexpr int64_t MostAtOnce = 9999; // of what costs nothing

// What is priced in FreeGem counts the PayGem held as well: 300 of one and 200 of the other make
// 500.
int64_t HeldToPay(const UserData* user, const ItemModel& item)
{
    const bool isGem =
        item.ItemType == MstItemTypeEnum::BasicItem && item.ItemId == int64_t(MstBasicItemIdEnum::FreeGem);
    return GetPossession(user, &item)
        + (isGem ? GetPossession(user, item.ItemType, int64_t(MstBasicItemIdEnum::PayGem)) : 0);
}

struct LimitCount
{
    int64_t Count = 0, Price = 0;
    int64_t TierLeft = 0;
};

// As many as `held` pays for, and never beyond the price that holds for the next one.
LimitCount CountAffordable(
    const MstShopExchangeItemRecord& row, const MasterdataAccessor& master, int64_t held, int64_t made, int64_t left)
{
    const MstShopExchangeRateRecord* tier = nullptr;
    const auto tiers = master.Get<MstShopExchangeRateRecord>().Each(row.RateId);
    // Of the tiers begun by the next exchange the highest SubId wins, whatever order the rows come
    // in. With 7 made, a tier that begins at 8 already counts.
    for (const auto& step : tiers)
        if (step.BeginCount <= made + 1 && (!tier || step.SubId > tier->SubId))
            tier = &step;
    if (!tier)
        throw RuleError("no price for the next exchange");
    LimitCount limit;
    // The upper bound is raised to at least 0 because std::clamp needs it no lower than the bottom
    // one. With 7 made, EndCount 10 and 5 left, TierLeft is 3.
    limit.TierLeft =
        tier->EndCount < 1 ? NoLimit : std::clamp<int64_t>(tier->EndCount - made, 0, std::max<int64_t>(left, 0));
    // With 250 held at 100 each, 2 are affordable, so that tier gives Count 2 and Price 200. A
    // price of 0 takes MostAtOnce, which also avoids dividing by 0.
    const int64_t affordable = tier->NeedCount > 0 ? std::max<int64_t>(held, 0) / tier->NeedCount : MostAtOnce;
    limit.Count = std::max<int64_t>(std::min({affordable, limit.TierLeft, left}), 0);
    limit.Price = limit.Count * tier->NeedCount;
    return limit;
}

} // namespace

ShopExchangeData::ShopExchangeData(
    Ref<const MstShopExchangeItemRecord> record, int64_t requestCount, const QueryContext& context)
    : Record(std::move(record)),
      RequestCount(requestCount)
{
    const MstShopExchangeItemRecord& row = *Record;
    const UserData* user = context.User();
    if (const auto history = GetShopExchangeData(user, row.Id, row.SubId))
        ExchangeCount = history->ExchangedCount;
    ExchangeNoLimit = row.ExchangeLimit < 1;
    if (!ExchangeNoLimit && ExchangeCount == row.ExchangeLimit)
        RequestCount = 0;

    // Asked for none at first, only to learn which item pays, since HeldToPay needs it. This model
    // stays in Need if the block below throws.
    Need.ItemModel = GetNeedItemModel(row, context.Master, ExchangeCount, 0);
    Need.BeforeCount = HeldToPay(user, *Need.ItemModel);
    try
    {
        const auto need = GetNeedItemModel(row, context.Master, ExchangeCount, RequestCount);
        // Prices the last one requested: with 4 made and 3 requested, a single exchange after 6
        // others. The lower bound keeps the position from becoming -1 when none is made or
        // requested.
        CurrentRate =
            GetNeedItemModel(row, context.Master, std::max<int64_t>(ExchangeCount + RequestCount - 1, 0), 1)->ItemCount;
        const int64_t left = ExchangeNoLimit ? NoLimit : row.ExchangeLimit - ExchangeCount;
        const LimitCount limit = CountAffordable(row, context.Master, Need.BeforeCount, ExchangeCount, left);
        ExchangeLimit = limit.Count;
        NeedItemMaxCount = limit.Price;
        BeforeExchangeCount = std::min(row.ExchangeLimit - ExchangeCount, limit.TierLeft);
        Need.ItemModel = need;
    }
    catch (const RuleError& error)
    {
        Log::Error("hub", "exchange ", row.Id, " ", row.SubId, " is not offered: ", error.what());
        // The limits are still 0 here, for they are set after the last call that throws RuleError.
        // CurrentRate may be set already, so it is cleared.
        RequestCount = CurrentRate = 0;
    }
    Exchange.Name = row.DisplayName;
    Exchange.OneLineName = row.OnelineDisplayName;
    Exchange.ItemModel =
        MakeRef<ItemModel>(ItemModel{.ItemType = row.ItemType, .ItemId = row.ItemId, .ItemCount = row.ItemCount});
    Exchange.BeforeCount = GetPossession(user, Exchange.ItemModel);
    // The bonus counts only while no exchange was made before. With 10 held, 3 for each, 2
    // requested and a bonus of 5, this gives 21.
    Exchange.AfterCount =
        Exchange.BeforeCount + row.ItemCount * RequestCount + (ExchangeCount ? 0 : row.FirstExchangeBonusCount);
    AfterExchangeCount = BeforeExchangeCount - RequestCount;
    Need.AfterCount = Need.BeforeCount - Need.ItemModel->ItemCount;
    Need.Name = Need.OneLineName = GetItemName(Need.ItemModel, context.Master);
}

} // namespace App
