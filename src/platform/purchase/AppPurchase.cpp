#include "platform/purchase/AppPurchase.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "net/api/ResCode.hpp"
#include "net/NetworkManager.hpp"
#include "net/protocol/StoreReceipt.hpp"
#include "platform/phone/Device.hpp"
#include "platform/purchase/Purchase.hpp"
#include "platform/services/AppAttribution.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/shop.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/profile.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(AppPurchase)

namespace
{

using enum MstMessageTypeEnum;

constexpr int32_t SettledCodes[] = {ResCodeReceiptUsed, ResCodeReceiptOfAnother, ResCodeBuyerUnknown, 5104};

template <class F>
Ref<const MstPurchaseRecord> FindPurchase(F&& isWanted)
{
    return Master().Get<MstPurchaseRecord>().Find(
        [&](const MstPurchaseRecord& row) { return row.OsType == int32_t(Device::GetPlatform()) && isWanted(row); });
}

} // namespace

void AppPurchase::OnSingletonAwake() { Scene::KeepForever(GetSceneObject()); }

Routine AppPurchase::Initialize()
{
    if (IsInitialized)
        co_return;
    co_yield Purchase::Initialize();
    Purchase::PurchaseImpl->ClearError();
    IsInitialized = Purchase::CurrentInitialize() == Purchase::Status::Success;
}

Routine AppPurchase::Reconnect()
{
    Purchase::PurchaseImpl->Terminate();
    IsInitialized = false;
    co_yield Initialize();
}

Routine AppPurchase::DownloadProducts(std::vector<std::string> productIds)
{
    co_yield Purchase::DownloadProducts(productIds, {});
    IPurchase& store = *Purchase::PurchaseImpl;
    if (store.IsError() || (!productIds.empty() && Purchase::CurrentDownload() != Purchase::Status::Success))
    {
        store.ClearError();
        co_return;
    }
    Products.clear();
    for (const std::string& id : productIds)
        if (const std::string title = store.GetTitle(id); !title.empty())
            Products.try_emplace(id,
                Product{.Title = title,
                    .Content = store.GetContent(id),
                    .Price = store.GetPrice(id),
                    .PriceCurrencyCode = store.GetPriceCurrencyCode(id),
                    .PriceAmount = store.GetPriceAmount(id)});
}

Routine AppPurchase::DownloadAllProducts()
{
    std::vector<std::string> all;
    for (const MstPurchaseRecord& row : Master().Get<MstPurchaseRecord>())
        if (row.OsType == int32_t(Device::GetPlatform()))
            all.push_back(GetStoreProductId(row.ProductId));
    return DownloadProducts(std::move(all));
}

bool AppPurchase::HasPurchaseTransaction() const
{
    return IsInitialized && Purchase::PurchaseImpl->GetTransactionNum() > 0;
}

// ---- a purchase

Routine AppPurchase::Buy(std::string productId)
{
    if (!IsInitialized)
        co_return;
    IPurchase& store = *Purchase::PurchaseImpl;
    if (!store.CanMakePayments())
    {
        co_yield ShowDialog(PurchaseErrorTitle, Message::Get(PurchaseDisabled));
        co_return;
    }
    if (store.GetTransactionNum() > 0 || store.HasPendingPurchase())
    {
        co_yield ShowDialog(PurchaseErrorTitle, Message::Get(PurchaseUnfnished));
        co_return;
    }
    if (CheckAge && !co_await CheckAgeAndLimit(productId))
        co_return;

    co_yield Purchase::Buy(productId, HashAccountId(NetworkManager::AccountId), {});
    if (Purchase::PurchaseImpl->IsError())
    {
        co_yield ShowDialog(PurchaseErrorTitle, Message::Get(PurchaseError));
        co_return;
    }
    switch (Purchase::CurrentPurchase())
    {
    case Purchase::PurchaseStatus::Success: co_yield ExecutePurchase(); break;
    case Purchase::PurchaseStatus::Canceled:
        co_yield ShowDialog(PurchaseCanceledTitle, Message::Get(PurchaseCanceled));
        break;
    case Purchase::PurchaseStatus::Failed: co_yield ShowDialog(PurchaseErrorTitle, Message::Get(PurchaseFailed)); break;
    default: break;
    }
}

// Whoever has just told an age begins the purchase anew.
Reply<bool> AppPurchase::CheckAgeAndLimit(std::string productId)
{
    if (NeedUpdateAge())
    {
        co_yield ShowAgeVerifyDialog();
        if (!NeedUpdateAge())
            AppAttribution::PurchaseView();
        co_return false;
    }
    const auto purchase = FindPurchase([&](const auto& row) { return GetStoreProductId(row.ProductId) == productId; });
    if (!purchase)
        co_return false;
    const auto isWithinLimit = co_await CheckPayAmount(purchase->PriceYen);
    if (isWithinLimit == true)
        co_return true;
    co_yield ShowDialog(PurchaseErrorTitle, Message::Get(isWithinLimit ? PurchaseOverLimit : PurchaseError));
    co_return false;
}

bool AppPurchase::NeedUpdateAge()
{
    const auto& age = Hub()->User().AgeData;
    return !age || age->Age < 0;
}

Reply<std::optional<bool>> AppPurchase::CheckPayAmount(int32_t priceYen)
{
    const auto limits = Master().Get<MstPurchaseMonthlyLimitRecord>();
    const int64_t age = FieldOf(Hub()->User().AgeData, &AgeData::Age);
    const auto isFor = [age](const MstPurchaseMonthlyLimitRecord& limit) { return limit.Age >= age; };
    if (limits.Find(isFor))
    {
        const auto answer = co_await Hub<ShopAndFriends>()->SendGetPurchasePayAmountThisMonth();
        if (!IsSuccess(answer))
            co_return std::nullopt;
        PayAmountThisMonth = answer->PayAmount;
    }
    const int64_t sum = int64_t(PayAmountThisMonth) + priceYen;
    co_return !limits.Find([&](const auto& limit) { return limit.Id >= 1 && isFor(limit) && limit.PriceYen < sum; });
}

// ---- what was paid for

Routine AppPurchase::ExecutePurchase()
{
    for (int32_t i = Purchase::PurchaseImpl->GetTransactionNum(); i-- > 0;)
        co_yield Deliver(Purchase::PurchaseImpl->GetTransactionId(i));
    if (Purchase::PurchaseImpl->HasPendingPurchase())
        co_yield ShowDialog(PurchasePendingTitle, Message::Get(PurchasePending));
}

// The server hands out the goods, and then the store may forget the purchase. Without an answer it keeps it: the next
// pass sends the receipt again, which counts once.
Routine AppPurchase::Deliver(std::string transactionId)
{
    IPurchase& store = *Purchase::PurchaseImpl;
    const auto answer = co_await Hub<ShopAndFriends>()->SendPurchase(
        transactionId, store.GetReceipt(transactionId), store.GetSignature(transactionId));
    if (!answer)
        co_return;
    const int32_t code = answer->ResCode;
    const bool isSettled = std::ranges::find(SettledCodes, code) != std::end(SettledCodes);
    if (!isSettled && !IsSuccess(code))
    {
        co_yield ShowDialog(PurchaseErrorTitle, Message::Get(PurchaseServerError, {code}));
        co_return;
    }
    if (!isSettled)
        BuyCallback(answer->GetItemList, answer->PurchaseId);
    co_yield Purchase::Consume(transactionId);
    if (isSettled)
        co_return;
    if (Purchase::PurchaseImpl->IsError() || Purchase::CurrentConsume() != Purchase::Status::Success)
        co_yield ShowDialog(PurchaseErrorTitle, Message::Get(PurchaseErrorMessage));
    else
        co_yield ShowSuccessDialog(answer->PurchaseId);
}

Routine AppPurchase::ShowSuccessDialog(int64_t purchaseId)
{
    const auto purchase = FindPurchase([purchaseId](const auto& row) { return row.Id == purchaseId; });
    const std::string productId = purchase ? GetStoreProductId(purchase->ProductId) : "";
    if (!Products.contains(productId))
        co_yield DownloadAllProducts();
    co_yield ShowPurchaseSuccessDialog(FieldOf(purchase, &MstPurchaseRecord::StoreName));
    const auto product = Products.find(productId);
    if (product != Products.end())
        AppAttribution::Purchase(productId, product->second);
    Purchase::PurchaseImpl->ClearError();
}

Routine AppPurchase::ShowDialog(MstMessageTypeEnum title, std::string message)
{
    if (const int32_t code = Purchase::PurchaseImpl->GetErrorCode())
        message += "\n" + Message::Get(PurchaseShowErrorCode, {code});
    co_yield DialogManager::OpenNotice(Message::Get(title), message);
    Purchase::PurchaseImpl->ClearError();
}

} // namespace App
