#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/settings/MstPurchaseExtensions.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "net/protocol/Hash.hpp"
#include "net/protocol/StoreReceipt.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/shop.hpp"
#include "records/protocol/purchase.hpp"
#include "records/protocol/shop.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "server/game/Items.hpp"

#include <algorithm>

namespace Server
{

namespace
{

// ---- exchanges

void Exchange(Command& command, const ProtocolShopExchangeRequest& request, ProtocolShopExchangeResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    const auto shop = master.Get<MstShopExchangeRecord>().Get(request.TargetExchangeId);
    const auto row = master.Get<MstShopExchangeItemRecord>().Find([&](const auto& item)
        { return item.Id == request.TargetExchangeId && item.SubId == request.TargetExchangeSubId; });
    const QueryContext context = command.Context();
    if (!shop || !row || request.TargetCount < 1 || !context.IsWithinPeriod(shop->Start, shop->End)
        || !context.IsWithinPeriod(row->Start, row->End))
        return command.Refuse();
    const auto held = GetShopExchangeData(&command.User(), row->Id, row->SubId);
    const auto made =
        held ? Clone(held) : MakeRef<ExchangeData>(ExchangeData{.ExchangeId = row->Id, .SubId = row->SubId});
    if (row->ExchangeLimit > 0 && request.TargetCount > row->ExchangeLimit - made->ExchangedCount)
        return command.Refuse();
    // What the player saw as the price has to be the price.
    const auto price = GetNeedItemModel(*row.get(), master, made->ExchangedCount, request.TargetCount);
    if (!request.UseItem || request.UseItem->ItemCount != price->ItemCount
        || !(IsGem(price) ? TakeGems(command, price->ItemCount, response.UpdateUserData)
                          : Take(command, *price.get(), response.UpdateUserData)))
        return command.Refuse();
    Gifts gifts;
    const int64_t bonus = made->ExchangedCount ? 0 : row->FirstExchangeBonusCount;
    if (!Give(command,
            ItemModel{.ItemType = row->ItemType,
                .ItemId = row->ItemId,
                .ItemCount = row->ItemCount * request.TargetCount + bonus},
            response.UpdateUserData, &gifts))
        return command.Refuse();
    made->ExchangedCount += request.TargetCount;
    command.Change(&UserData::Exchanges, made, response.UpdateUserData);
    response.AddItemList = gifts.Kept;
}

void GetGemHistory(
    Command& command, const ProtocolShopGetGemHistoryRequest&, ProtocolShopGetGemHistoryResponse& response)
{
    response.GemHistoryList = List<Ref<GemHistoryData>>::Empty();
    response.GemHistoryList.assign(command.Account->GemHistory.rbegin(), command.Account->GemHistory.rend());
}

// ---- purchases

constexpr int32_t Android = 2;
constexpr int32_t ResCodeReceiptUsed = 5100; // the client then takes the purchase as done and says nothing

Ref<const MstPurchaseRecord> FindPurchase(const Command& command, const StoreReceipt& receipt)
{
    std::string_view product = receipt.ProductId;
    if (!receipt.PackageName.empty() && product.starts_with(receipt.PackageName + "."))
        product.remove_prefix(receipt.PackageName.size() + 1);
    return command.Master().Get<MstPurchaseRecord>().Find(
        [product](const auto& row) { return row.OsType == Android && row.ProductId == product; });
}

void CountPurchase(Command& command, const MstPurchaseRecord& row, Ref<UserData>& update)
{
    const PurchaseData* held =
        FindFirst(command.User().Purchases, [&row](const auto& purchase) { return purchase.PurchaseId == row.Id; });
    const auto purchase = MakeRef<PurchaseData>(held ? *held : PurchaseData{.PurchaseId = row.Id});
    if (purchase->LastVerifyDate < GetMonthlyPeriod(&row, command.Now()).first)
        purchase->PurchaseCountPerTerm = 0;
    ++purchase->PurchaseCount;
    ++purchase->PurchaseCountPerTerm;
    purchase->LastVerifyDate = command.Now();
    command.Change(&UserData::Purchases, purchase, update);
}

// Whatever the store has taken money for is handed out, once.
void Purchase(
    Command& command, const ProtocolPurchaseAndroidRequest& request, ProtocolPurchaseAndroidResponse& response)
{
    Ref<StoreReceipt> receipt;
    if (request.Sig != SignReceipt(request.Receipt) || !FromJson(request.Receipt, receipt) || !receipt)
        return command.Refuse();
    const std::string digest = ToHex(ComputeHash(HashAlgorithm::Sha256, request.Receipt));
    if (command.Game.Accounts().FindByReceipt(digest))
        return command.Refuse(ResCodeReceiptUsed);
    const auto purchase = FindPurchase(command, *receipt.get());
    if (!purchase)
        return command.Refuse();
    Gifts gifts;
    for (const auto& part : command.Master().Get<MstPurchaseProductItemRecord>().Each(purchase->ProductItemId))
        if (!Give(command, *CreateItemModel(GetRequired(command.Master().Get<MstRewardRecord>(), part.RewardId)).get(),
                response.UpdateUserData, &gifts))
            return command.Refuse();
    CountPurchase(command, *purchase.get(), response.UpdateUserData);
    command.Account->Payments.push_back(
        MakeRef<ServerPayment>(ServerPayment{.Receipt = digest, .Date = command.Now(), .Yen = purchase->PriceYen}));
    response.GetItemList = gifts.Kept;
    response.PurchaseId = purchase->Id;
}

void GetPayAmount(Command& command, const ProtocolPurchasePayAmountThisMonthRequest&,
    ProtocolPurchasePayAmountThisMonthResponse& response)
{
    const auto monthOf = [](Time time)
    {
        const Calendar day = Calendar::Of(time);
        return std::pair(day.Year, day.Month);
    };
    for (const auto& payment : command.Account->Payments)
        if (monthOf(payment->Date) == monthOf(command.Now()))
            response.PayAmount += int32_t(payment->Yen);
}

} // namespace

void AddShopCommands(GameServer& game)
{
    using Access = GameServer::Access;
    game.On(Access::Player, Exchange);
    game.On(Access::Player, GetGemHistory);
    game.On(Access::Player, Purchase);
    game.On(Access::Player, GetPayAmount);
}

} // namespace Server
