/*
 * Prices exchanges whose cost depends on how many were made before, and finds the exchange items
 * for a character or a style. GetNeedItemModel walks the steps of a rate and adds up one run of
 * equal prices at a time. The searches first find the shop of a given type, then its items, which
 * carry the shop's Id. A missing price step or an overflowing sum throws a RuleError, while a
 * search without a result gives an empty list or null.
 */
#include "data/rules/shop/MstShopExchangeExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/ItemSubParams.hpp"
#include "records/master/player_style.hpp"
#include "records/master/shop.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

const MstShopExchangeRateRecord& StepOf(const MasterRowSet<MstShopExchangeRateRecord>& steps, int64_t subId)
{
    const auto* found = FindSingle(steps, [&](const auto& step) { return step.SubId == subId; });
    if (!found)
        throw RuleError("no price for a step of an exchange");
    return *found;
}

} // namespace

Ref<ItemModel> GetNeedItemModel(const MstShopExchangeItemRecord& item, const MasterdataAccessor& master,
    int64_t exchangedCount, int64_t requestCount)
{
    const auto shop = master.Get<MstShopExchangeRecord>().Get(item.Id);
    const auto cost = MakeRef<ItemModel>(ItemModel{.ItemType = item.NeedItemType,
        .ItemId = item.NeedItemId,
        .EventId = shop ? shop->ShopEventId : 0,
        .Tag = EnumTagType::UseExchange});
    SetExchangeIds(*cost, item.Id, item.SubId);
    // Without a request the model still names what to pay with, but no price is added.
    if (requestCount < 1)
        return cost;

    const auto steps = master.Get<MstShopExchangeRateRecord>().Each(item.RateId);
    // Exchanges are numbered from 1: after 3 made, a request for 4 prices numbers 4 to 7. The
    // highest SubId that has begun by the first of them gives the starting step.
    int64_t next = exchangedCount + 1, last = 0;
    if (__builtin_add_overflow(exchangedCount, requestCount, &last))
        throw RuleError("more exchanges than can be counted");
    int64_t subId = 0;
    for (const auto& step : steps)
        if (step.BeginCount <= next)
            subId = std::max(subId, step.SubId);

    const MstShopExchangeRateRecord* step = &StepOf(steps, subId);
    // Say step 1 costs 10 up to number 5 and step 2 costs 20 without an end. Numbers 4 to 7 then
    // take two turns, 2 * 10 and 2 * 20, which makes 60.
    while (next <= last)
    {
        // An EndCount below 1 means no end. After any other step the next SubId must exist, or
        // StepOf throws.
        if (step->EndCount >= 1 && step->EndCount < next)
            step = &StepOf(steps, step->SubId + 1);
        // The clamp keeps the run from ending before it begins, so each turn prices at least one
        // exchange.
        const int64_t until = step->EndCount >= 1 ? std::clamp(step->EndCount, next, last) : last;
        int64_t price = 0;
        if (__builtin_mul_overflow(step->NeedCount, until - next + 1, &price)
            || __builtin_add_overflow(cost->ItemCount, price, &cost->ItemCount))
            throw RuleError("a price beyond all numbers");
        next = until + 1;
    }
    return cost;
}

List<Ref<const MstShopExchangeItemRecord>> GetPPItemShopRecord(
    const MasterdataAccessor& master, int64_t charaId, Time now)
{
    const auto shop = FindSingle(master.Get<MstShopExchangeRecord>(),
        [&](const auto& row)
        {
            return row.ShopExchangeType == MstShopExchangeTypeEnum::PPExchange
                && SharedAppTimeUtil(now).IsBetweenNow(row.Start, row.End);
        });
    if (!shop)
        return List<Ref<const MstShopExchangeItemRecord>>::Empty();
    return master.Get<MstShopExchangeItemRecord>().FindAll(
        [&](const auto& row) { return row.Id == shop->Id && row.ItemId == charaId; });
}

Ref<const MstShopExchangeItemRecord> GetPPItemShopRecordForStyle(
    const MasterdataAccessor& master, int64_t styleId, Time now)
{
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // One character can have several items here; NeedItemId picks the one that is paid for with
    // this very style.
    for (const auto& item : GetPPItemShopRecord(master, style ? style->CharaId : 0, now))
        if (item->NeedItemId == styleId)
            return item;
    return nullptr;
}

Ref<const MstShopExchangeItemRecord> GetJoinOrderShopRecord(const MasterdataAccessor& master, int64_t styleId, Time now)
{
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // The style's own dates decide here, not those of the shop.
    if (!style || !SharedAppTimeUtil(now).IsBetweenNow(style->JoinOrderStart, style->JoinOrderEnd))
        return nullptr;
    const auto shop = FindSingle(master.Get<MstShopExchangeRecord>(),
        [](const auto& row) { return row.ShopExchangeType == MstShopExchangeTypeEnum::StyleExchange; });
    if (!shop)
        return nullptr;
    return FindSingle(master.Get<MstShopExchangeItemRecord>(),
        [&](const auto& row) { return row.Id == shop->Id && row.ItemId == styleId; });
}

} // namespace Shared
