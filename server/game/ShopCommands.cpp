/*
 * Sells goods for items in the exchange shops and books purchases made in the store, and also
 * tells the gem history and what was paid this month. An exchange is checked against the period,
 * the limit and the price, then paid, given and counted. A store receipt is checked for its
 * signature and looked up by digest among the payments of the accounts. A new one is booked to its
 * buyer, and its payment record keeps the digest and the goods, so that sending it again gets the
 * same answer and no second delivery.
 */
#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "data/rules/settings/MstPurchaseExtensions.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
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
#include "server/game/GemHistory.hpp"
#include "server/game/Items.hpp"
#include "server/game/LoginBonuses.hpp"
#include "server/store/SignReceipt.hpp"

#include <algorithm>

namespace Server
{

namespace
{

// ---- exchanges

// Nobody orders a coat, or buys Buttons for it, before the story has brought whoever wears it.
bool IsKnown(const Command& command, const MstShopExchangeItemRecord& row)
{
    // For both kinds `ItemId` is compared with style ids, but the lists differ: a StarOfFate also
    // passes for styles that can be put in a party already, a Style only for those that can be
    // ordered. Goods of other types pass without a check.
    const CalcPlayerStyle::Setting player(command.Master(), command.User(), command.Now());
    if (row.ItemType == MstItemTypeEnum::StarOfFate)
        return std::ranges::count(CalcPlayerStyle::GetPartyEditableAndJoinOrderbleStyleDatas(command.Master(), player),
            row.ItemId, [](const auto& style) { return style->StyleId; });
    return row.ItemType != MstItemTypeEnum::Style
        || std::ranges::count(CalcPlayerStyle::GetJoinOrderableStyleIds(command.Master(), player), row.ItemId);
}

// Tests come first, then payment, then goods, then the count. The order matters for the count:
// price, limit and first bonus all depend on how many were exchanged before this request.
void Exchange(Command& command, const ProtocolShopExchangeRequest& request, ProtocolShopExchangeResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    const auto shop = master.Get<MstShopExchangeRecord>().Get(request.TargetExchangeId);
    // One exchange id covers several goods, so the row is found by id and sub id together, while
    // the shop's own record needs the id alone.
    const auto row = master.Get<MstShopExchangeItemRecord>().Find([&](const auto& item)
        { return item.Id == request.TargetExchangeId && item.SubId == request.TargetExchangeSubId; });
    const QueryContext context = command.Context();
    if (!shop || !row || request.TargetCount < 1 || !IsKnown(command, *row))
        return command.Refuse("that isn't sold");
    if (!context.IsWithinPeriod(shop->Start, shop->End) || !context.IsWithinPeriod(row->Start, row->End))
        return command.Refuse("that isn't sold now", ResCodeOver);
    // A copy of the player's record, or a new one with nothing exchanged yet. The count is raised
    // on it only after the goods have been given.
    const auto held = GetShopExchangeData(&command.User(), row->Id, row->SubId);
    const auto made =
        held ? Clone(held) : MakeRef<ExchangeData>(ExchangeData{.ExchangeId = row->Id, .SubId = row->SubId});
    // A limit of 0 or less means none. With a limit of 5 and 3 exchanged, 2 more are allowed and 3
    // are refused. Subtracting on the right avoids a sum that a huge `TargetCount` could overflow.
    if (row->ExchangeLimit > 0 && request.TargetCount > row->ExchangeLimit - made->ExchangedCount)
        return command.Refuse("there are fewer left");
    // What the player saw as the price has to be the price.
    const auto price = GetNeedItemModel(*row, master, made->ExchangedCount, request.TargetCount);
    // The client's item only confirms the amount that the player saw. What is taken is `price`,
    // worked out from the master data and the count so far, and Pay runs only once the amounts
    // agree.
    if (!request.UseItem || request.UseItem->ItemCount != price->ItemCount || !Pay(command, *price))
        return command.Refuse("another price, or too little to pay it");
    Gifts gifts;
    // Added once to the very first exchange, however many are taken in it. With 10 apiece and a
    // bonus of 5, a first exchange of 3 gives 35 and the next one of 3 gives 30.
    const int64_t bonus = made->ExchangedCount ? 0 : row->FirstExchangeBonusCount;
    if (!Give(command,
            ItemModel{.ItemType = row->ItemType,
                .ItemId = row->ItemId,
                .ItemCount = row->ItemCount * request.TargetCount + bonus},
            &gifts))
        return command.Refuse("the goods can't be given");
    made->ExchangedCount += request.TargetCount;
    command.Change(&UserData::Exchanges, made);
    response.AddItemList = gifts;
}

void GetGemHistory(
    Command& command, const ProtocolShopGetGemHistoryRequest&, ProtocolShopGetGemHistoryResponse& response)
{
    response.GemHistoryList = TellGemHistory(command);
}

// ---- purchases

constexpr int32_t Android = 2;

// Some are sold again and again, for a while each time: what was paid for late counts as the last ones.
Ref<const MstPurchaseRecord> FindPurchase(const Command& command, const StoreReceipt& receipt)
{
    // Cuts the package name and its dot off the front: `com.example.game.gems1` from the package
    // `com.example.game` becomes `gems1`. The dot is part of the test, so a package whose name
    // merely begins alike isn't cut.
    std::string_view product = receipt.ProductId;
    if (!receipt.PackageName.empty() && product.starts_with(receipt.PackageName + "."))
        product.remove_prefix(receipt.PackageName.size() + 1);
    const auto rows = command.Master().Get<MstPurchaseRecord>();
    const MstPurchaseRecord* found = nullptr;
    // The first match is taken even if its sale hasn't begun, and each later row that has begun
    // replaces it. With sales from January, March and May, a receipt in April gets the March row.
    // This counts on the rows of a product standing in order of their start. The end of a sale
    // isn't asked for, so late payments still find their goods.
    for (const auto& row : rows)
        if (row.OsType == Android && row.ProductId == product && (!found || row.StartTime <= command.Now()))
            found = &row;
    return found ? rows.Of(*found) : nullptr;
}

void CountPurchase(Command& command, const MstPurchaseRecord& row)
{
    const PurchaseData* held =
        FindFirst(command.User().Purchases, [&row](const auto& purchase) { return purchase.PurchaseId == row.Id; });
    const auto purchase = MakeRef<PurchaseData>(held ? *held : PurchaseData{.PurchaseId = row.Id});
    // Has to be tested before `LastVerifyDate` is overwritten. After 3 purchases last term, the
    // first of this one sets the term's count to 1, while `PurchaseCount` goes on over all terms.
    if (purchase->LastVerifyDate < GetMonthlyPeriod(&row, command.Now()).first)
        purchase->PurchaseCountPerTerm = 0;
    ++purchase->PurchaseCount;
    ++purchase->PurchaseCountPerTerm;
    purchase->LastVerifyDate = command.Now();
    command.Change(&UserData::Purchases, purchase);
    GiveDayOfPack(command, *purchase);
}

// The goods and the receipt that paid for them are kept in one write.
bool Book(Command& command, const MstPurchaseRecord& purchase, const std::string& digest)
{
    // Stops at the first reward that can't be given, when earlier ones may already be in
    // `command`. Callers must therefore not save the command after a false. Only a full delivery
    // is counted and gets a payment record.
    Gifts gifts;
    for (const auto& part : command.Master().Get<MstPurchaseProductItemRecord>().Each(purchase.ProductItemId))
        if (!GiveReward(command, part.RewardId, gifts))
            return false;
    CountPurchase(command, purchase);
    // The digest is what a repeated receipt is recognised by, and the items are what it is
    // answered with. Purchase reads this record back as the last of the list, so it has to be
    // appended at the end.
    command.Account->Payments.push_back(MakeRef<ServerPayment>(ServerPayment{.Receipt = digest,
        .Date = command.Now(),
        .Yen = purchase.PriceYen,
        .PurchaseId = purchase.Id,
        .Items = gifts}));
    return true;
}

// Somebody else has paid on this device: that player finds the goods at the next login, and nobody waits for them here.
int32_t BookToBuyer(
    const Command& command, const MstPurchaseRecord& purchase, const std::string& digest, std::string_view buyer)
{
    // Returns the code to refuse the sender with, which is why even a successful booking ends in
    // ResCodeReceiptOfAnother. The receipt holds only a hash of the buyer's account id, so the
    // accounts are gone through and hashed one by one until one matches.
    const auto& accounts = command.Game.Accounts();
    const auto account = std::ranges::find_if(
        accounts.All(), [buyer](const auto& entry) { return HashAccountId(entry.second->AccountId) == buyer; });
    if (account == accounts.All().end())
    {
        Log::Warning("server", "nobody here has paid for ", purchase.Name);
        return ResCodeBuyerUnknown;
    }
    // Works on a clone of the buyer's account. If a reward can't be given, the clone is dropped
    // and the buyer's account stays as it was.
    Command other(command.Game, Clone(account->second));
    if (!Book(other, purchase, digest))
        return ResCodeRefused;
    // Gets the account as it was and the command with the changed clone, so it has to come before
    // the clone is saved. A failed save throws, so the sender isn't told that the buyer has the
    // goods.
    NoteGems(*account->second, other, "api/purchase/Android");
    if (!command.Game.Accounts().Save(other.Account))
        throw NotSaved();
    return ResCodeReceiptOfAnother;
}

// Whatever the store has taken money for is handed out, once, and to whoever has paid.
void Purchase(
    Command& command, const ProtocolPurchaseAndroidRequest& request, ProtocolPurchaseAndroidResponse& response)
{
    // The signature is compared before the text is parsed. Then the digest is looked up among the
    // payments, before the goods are, so a receipt sent again is answered from its record and
    // doesn't depend on what is on sale now.
    Ref<StoreReceipt> receipt;
    if (request.Sig != SignReceipt(request.Receipt) || !FromJson(request.Receipt, receipt) || !receipt)
        return command.Refuse("the store has written no such receipt");
    const std::string digest = ToHex(ComputeHash(HashAlgorithm::Sha256, request.Receipt));
    if (const auto owner = command.Game.Accounts().FindByReceipt(digest))
    {
        const auto& paid =
            *FindFirst(owner->Payments, [&digest](const auto& payment) { return payment.Receipt == digest; });
        // The stored answer is repeated only to the account that holds the payment. A payment
        // without a purchase id can't be answered again and counts as used.
        if (owner->UserId != command.Account->UserId || !paid.PurchaseId)
            return command.Refuse("the receipt was used",
                owner->UserId == command.Account->UserId ? ResCodeReceiptUsed : ResCodeReceiptOfAnother);
        response.GetItemList = paid.Items; // the first answer got lost
        response.PurchaseId = paid.PurchaseId;
        return;
    }
    const auto purchase = FindPurchase(command, *receipt);
    if (!purchase)
        return command.Refuse("no such goods");
    // A receipt that names no buyer goes to whoever sends it. One that names another account is
    // booked there, and the sender is refused in any case.
    const Text& buyer = receipt->ObfuscatedAccountId;
    if (!buyer.empty() && buyer != HashAccountId(command.Account->AccountId))
        return command.Refuse("somebody else has paid", BookToBuyer(command, *purchase, digest, buyer));
    if (!Book(command, *purchase, digest))
        return command.Refuse("the goods can't be given");
    response.GetItemList = command.Account->Payments.back()->Items;
    response.PurchaseId = purchase->Id;
}

void GetPayAmount(Command& command, const ProtocolPurchasePayAmountThisMonthRequest&,
    ProtocolPurchasePayAmountThisMonthResponse& response)
{
    // Year and month are compared together, or a payment from the same month of last year would
    // count as well.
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

void AddShopCommands(GameServer& game) { game.ForPlayers(Exchange, GetGemHistory, Purchase, GetPayAmount); }

} // namespace Server
