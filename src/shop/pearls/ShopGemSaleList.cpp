/*
 * Turns master data rows into the cards that the shop shows, for money and for gems. Both loaders
 * pick the rows that are open now, sort them and pass each to CreateInitParameter, which returns
 * nothing if the row cannot be offered to this player. The cards keep the sorted order. Goods for
 * money also need a matching store product, since their price text comes from there. What the
 * player bought before decides the stock left and any waiting time.
 */
#include "shop/pearls/ShopGemSaleList.hpp"

#include "base/Log.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/settings/MstPurchaseExtensions.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "hub/shop/ShopExchangeData.hpp"
#include "net/protocol/StoreReceipt.hpp"
#include "platform/phone/Device.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/user_data.hpp"

#include <algorithm>
#include <set>

namespace App
{

using ShopGemSaleList::SaleList;
using InitParameter = ShopGemListItem::InitParameter;
using TimeLimit = InitParameter::TimeLimit;

namespace
{

struct Stock
{
    int64_t Max, Left; // below 1: no limit

    // Without a limit, Left may fall below zero (0 - 3 = -3) and still not mean sold out, so Max
    // is tested too.
    bool IsSoldOut() const { return Max > 0 && Left < 1; }
};

void ShowSellByDate(InitParameter& goods, Time end)
{
    // An infinite end keeps the default NoLimit, and the card gets no remaining time.
    if (DateTimeDef::IsInfinity(end))
        return;
    goods.LimitType = TimeLimit::SellByDate;
    goods.TimeLeft = AppTimeUtil::GetRemainingString(end);
}

// Some can be bought again only after so many days.
void ShowInterval(InitParameter& goods, const PurchaseData* bought, const QueryContext& context)
{
    const MstPurchaseRecord& row = *goods.PurchaseRecord;
    // Days run from the last purchase to the next relogin time, not to this moment. With a
    // condition of 7 days and 2 days and 5 hours in between, the division drops the hours and 5
    // are left. The max keeps a purchase dated later than that time from lengthening the wait.
    const Span since = bought ? AppTimeUtil::GetNextReloginTime(context.Now()) - bought->LastVerifyDate : Span();
    const int64_t left = bought ? row.PurchaseConditionParam - std::max<int64_t>(since.Ticks / TicksPerDay, 0) : 0;
    // Never bought, or waited long enough: it can be had now, so the end of the sale is shown
    // instead.
    if (left < 1)
        return ShowSellByDate(goods, row.EndTime);
    goods.LimitType = TimeLimit::UntilAvailable;
    goods.TimeLeft = context.Message(MstMessageTypeEnum::DaysUntilFinish, {left});
}

std::optional<InitParameter> CreateInitParameter(
    const Ref<const MstPurchaseRecord>& row, const std::string& price, const QueryContext& context)
{
    using enum MstPurchaseConditionTypeEnum;
    const PurchaseData* bought =
        FindFirst(context.User()->Purchases, [&row](const auto& purchase) { return purchase.PurchaseId == row->Id; });
    // PurchaseCountPerTerm belongs to the term of the last purchase. With 3 allowed and 2 bought,
    // 1 is left in the same term; once a new one has begun, the old count is ignored and 3 are
    // left again.
    const bool isThisTerm = bought && bought->LastVerifyDate >= GetMonthlyPeriod(row, context.Now()).first;
    const Stock all{row->LimitCount, row->LimitCount - (bought ? bought->PurchaseCount : 0)};
    const Stock month{
        row->PurchaseConditionParam, row->PurchaseConditionParam - (isThisTerm ? bought->PurchaseCountPerTerm : 0)};
    // Goods and extras are taken together, so one article with one extra already counts as a
    // bundle.
    const auto items = ShopGemSaleList::GetProductItems(row->ProductItemId, {}, context.Master);
    InitParameter goods{.PurchaseRecord = row,
        .ProductName = row->StoreName,
        .Price = price,
        .IsRecommend = row->PickupFlag > 0,
        .IsBundleSale = items.size() > 1,
        .IsMonthly = row->PurchaseConditionType == MONTHLY};
    // The check for empty items must come before items.front() below. A monthly row has to pass
    // both limits, the one for all time and the one for the term.
    if (row->Hide || items.empty() || all.IsSoldOut() || (goods.IsMonthly && month.IsSoldOut()))
        return {};
    goods.ItemModel = items.front();
    goods.StockMax = goods.IsMonthly ? month.Max : all.Max;
    goods.StockCount = goods.IsMonthly ? month.Left : all.Left;
    // Paid gems may be spread over several parts, extras included, so they are added up.
    for (const auto& item : items)
        if (item->ItemType == MstItemTypeEnum::BasicItem && item->ItemId == int64_t(MstBasicItemIdEnum::PayGem))
            goods.IncludePayGemNum += item->ItemCount;
    // The type decides what PurchaseConditionParam means: days to wait for INTERVAL, pieces per
    // term for MONTHLY. A type not handled here drops the card, as its terms could not be shown.
    switch (row->PurchaseConditionType)
    {
    case Invalid: ShowSellByDate(goods, row->EndTime); break;
    case INTERVAL: ShowInterval(goods, bought, context); break;
    case MONTHLY: break;
    default: Log::Warning("shop", row->Name, " is sold on terms that are unknown here"); return {};
    }
    return goods;
}

std::optional<InitParameter> CreateInitParameter(
    const Ref<const MstShopExchangeItemRecord>& row, const QueryContext& context)
{
    if (!context.IsWithinPeriod(row->Start, row->End))
        return {};
    // Worked out for one exchange, so the price on the card is for one as well.
    const ShopExchangeData data(row, 1, context);
    const Stock stock{row->ExchangeLimit, data.BeforeExchangeCount};
    if (data.RequestCount < 1 || stock.IsSoldOut()) // or it has no price
        return {};
    InitParameter goods{.ExchangeRecord = row,
        .ItemModel = data.Exchange.ItemModel,
        .ProductName = row->DisplayName,
        .Price = StringExtensions::WithComma(data.CurrentRate),
        .IsRecommend = row->PickupFlag > 0,
        .StockMax = stock.Max,
        .StockCount = stock.Left};
    ShowSellByDate(goods, row->End);
    return goods;
}

// The highest priority first, then what has come last.
template <class Row>
void SortByPriority(List<Ref<const Row>>& rows, int64_t Row::* id)
{
    // The pair compares Priority first and the ID only on a tie, both downwards: (5, 10), (5, 8),
    // (3, 20).
    std::ranges::stable_sort(
        rows, std::greater(), [id](const auto& row) { return std::pair(row->Priority, (*row).*id); });
}

} // namespace

SaleList ShopGemSaleList::LoadGemShopSaleList(
    const std::map<std::string, AppPurchase::Product>& products, const QueryContext& context)
{
    const auto table = context.Master.Get<MstPurchaseRecord>();
    auto rows = List<Ref<const MstPurchaseRecord>>::Empty();
    std::set<std::string> listed; // the first row of a product counts
    // The insert stands last in the condition, so a row for another platform or period does not
    // take up its product's place.
    for (const MstPurchaseRecord& row : table)
        if (row.OsType == int32_t(Device::GetPlatform()) && context.IsWithinPeriod(row.StartTime, row.EndTime)
            && listed.insert(row.ProductId).second)
            rows.push_back(table.Of(row));
    SortByPriority(rows, &MstPurchaseRecord::Id);
    SaleList list;
    // A product the store did not return has no price and is skipped.
    for (const auto& row : rows)
        if (const auto product = products.find(GetStoreProductId(row->ProductId)); product != products.end())
            if (auto goods = CreateInitParameter(row, product->second.Price, context))
                list.push_back(std::move(*goods));
    return list;
}

SaleList ShopGemSaleList::LoadSpecialShopSaleList(const QueryContext& context)
{
    const auto table = context.Master.Get<MstShopExchangeRecord>();
    auto shops = List<Ref<const MstShopExchangeRecord>>::Empty();
    for (const MstShopExchangeRecord& shop : table)
        if (shop.Id > 0 && shop.ShopExchangeType == MstShopExchangeTypeEnum::GemExchange
            && shop.ShopEventType == MstEventTypeEnum::Normal && !shop.ShopEventId
            && context.IsWithinPeriod(shop.Start, shop.End))
            shops.push_back(table.Of(shop));
    SortByPriority(shops, &MstShopExchangeRecord::Id);
    SaleList list;
    for (const auto& shop : shops)
    {
        auto rows =
            FindAllBy(context.Master.Get<MstShopExchangeItemRecord>(), &MstShopExchangeItemRecord::Id, shop->Id);
        // All rows found here share the shop's Id, so SubId settles ties. Sorting is done within
        // one shop: its cards stay together, ahead of those of the next shop.
        SortByPriority(rows, &MstShopExchangeItemRecord::SubId);
        for (const auto& row : rows)
            if (auto goods = CreateInitParameter(row, context))
                list.push_back(std::move(*goods));
    }
    return list;
}

std::vector<Ref<ItemModel>> ShopGemSaleList::GetProductItems(
    int64_t productItemId, std::optional<int32_t> bonusFlag, const MasterdataAccessor& master)
{
    std::vector<Ref<ItemModel>> items;
    // A reward that yields no item model is skipped, so the result can be empty even when parts
    // exist.
    for (const auto& part : master.Get<MstPurchaseProductItemRecord>().Each(productItemId))
        if (!bonusFlag || part.BonusFlag == *bonusFlag)
            if (const auto item = CreateItemModel(master.Get<MstRewardRecord>().Get(part.RewardId)))
                items.push_back(item);
    return items;
}

} // namespace App
