/*
 * Prices exchanges by steps, where a step covers a range of exchange numbers counted from 1.
 * GetNeedNum prices the next exchange, and GetExchangeableCount spends a holding step by step with
 * the same rules, so the two must agree on gaps and on the fallback price. The remaining functions
 * find shop rows and gacha buttons.
 */
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/common.hpp"
#include "records/master/gacha.hpp"
#include "records/master/shop.hpp"

#include <algorithm>
#include <limits>

namespace App
{

namespace
{

// Charged for each exchange that no step covers, whether in a gap between steps or after the last.
constexpr int64_t PriceWithoutStep = 99;
constexpr int64_t Unlimited = std::numeric_limits<int64_t>::max();

// One without an end covers nothing here, other than in the shop.
const MstShopExchangeRateRecord* StepOf(const MasterRowSet<MstShopExchangeRateRecord>& steps, int64_t count)
{
    // Exchange numbers start at 1, so a step whose EndCount is 0 can never match.
    return FindSingle(steps, [&](const auto& step) { return step.BeginCount <= count && count <= step.EndCount; });
}

// Up to which exchange the price holds.
int64_t LastWithSamePrice(
    const MasterRowSet<MstShopExchangeRateRecord>& steps, const MstShopExchangeRateRecord* step, int64_t count)
{
    if (step)
        return step->EndCount;
    // In a gap the fallback price holds until just before the nearest later step: with steps 1 to
    // 5 and 11 to 20, exchange 6 gives 10. With no later step it holds without limit.
    int64_t last = Unlimited;
    for (const auto& later : steps)
        if (later.BeginCount > count)
            last = std::min(last, later.BeginCount - 1);
    return last;
}

} // namespace

int64_t GetNeedNum(const MasterTable<MstShopExchangeRateRecord>& table, int64_t rateId, int64_t exchangedCount)
{
    const auto steps = table.Each(rateId);
    const auto* step = StepOf(steps, exchangedCount + 1);
    return step ? step->NeedCount : PriceWithoutStep;
}

// With steps 1 to 3 at 10 and 4 to 5 at 20, 100 held and 1 exchange made, it buys 2 for 20, then 2
// for 40. The 40 left can't pay 99, so the result is 4.
int64_t GetExchangeableCount(
    const MasterTable<MstShopExchangeRateRecord>& table, int64_t rateId, int64_t haveCount, int64_t exchangedCount)
{
    const auto steps = table.Each(rateId);
    int64_t count = 0;
    while (true)
    {
        // All exchanges of a step at once: there may be any number of them.
        const int64_t next = exchangedCount + count + 1;
        const auto* step = StepOf(steps, next);
        const int64_t price = step ? step->NeedCount : PriceWithoutStep;
        const int64_t last = LastWithSamePrice(steps, step, next);
        // At least 1, so each round that goes on makes progress. With last at the maximum this
        // fits only while next is 1 or more, so exchangedCount must not be negative.
        const int64_t left = last - next + 1;
        // A price of 0 would divide by zero, so the whole stretch is taken without paying.
        const int64_t paid = price > 0 ? std::min(left, haveCount / price) : left;
        count += paid;
        haveCount -= paid * price;
        // The second test matters for a free stretch without end: paid equals left there, and
        // another round would overflow next.
        if (paid < left || last == Unlimited)
            return count;
    }
}

Ref<const MstShopExchangeItemRecord> GetStarDustExchangeRecord(int64_t styleId, const QueryContext& context)
{
    const auto shop = FindSingle(context.Master.Get<MstShopExchangeRecord>(),
        [&](const auto& row)
        {
            return row.ShopExchangeType == MstShopExchangeTypeEnum::Exchange
                && row.ShopEventType == MstEventTypeEnum::Normal && context.IsWithinPeriod(row.Start, row.End);
        });
    if (!shop)
        return nullptr;
    return FindSingle(context.Master.Get<MstShopExchangeItemRecord>(),
        [&](const auto& item) { return item.Id == shop->Id && item.ItemId == styleId; });
}

// Unlike the stardust search, this does not check the shop's period.
int64_t GetExchangeId(const MasterTable<MstShopExchangeRecord>& table, MstEventTypeEnum eventType, int64_t eventId)
{
    const auto shelf = table.Find(
        [&](const auto& row)
        {
            return row.ShopEventType == eventType && row.ShopEventId == eventId
                && row.ShopExchangeType == MstShopExchangeTypeEnum::Exchange;
        });
    return FieldOf(shelf, &MstShopExchangeRecord::Id);
}

List<Ref<const MstGachaSetRecord>> GetRecords(const MasterTable<MstGachaSetRecord>& table, int64_t gachaId)
{
    return FindAllBy(table, &MstGachaSetRecord::GachaId, gachaId);
}

} // namespace App
