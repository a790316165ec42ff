#pragma once
#include "data/rules/QueryContext.hpp"
#include "platform/purchase/AppPurchase.hpp"
#include "shop/pearls/ShopGemListItem.hpp"

// What the shop has for this player now, in the order of the cards. Whatever is sold out, over or hidden is left out.
namespace App::ShopGemSaleList
{

using SaleList = std::vector<ShopGemListItem::InitParameter>;

SaleList LoadGemShopSaleList(
    const std::map<std::string, AppPurchase::Product>& products, const QueryContext& context = {}); // for money
SaleList LoadSpecialShopSaleList(const QueryContext& context = {}); // for gems

// What comes with a purchase: all of it, the goods (0) or what lies on top (1).
std::vector<Ref<ItemModel>> GetProductItems(
    int64_t productItemId, std::optional<int32_t> bonusFlag, const MasterdataAccessor& master);

} // namespace App::ShopGemSaleList
