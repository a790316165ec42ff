/*
 * Turns the store's polled interface into coroutines. A routine clears the last error, starts its
 * request on the shared PurchaseImpl and then yields Wait, which looks at the matching status once
 * a frame. No result is handed back: when the routine ends, the caller reads the outcome through
 * the Current functions and the error state of PurchaseImpl.
 */
#include "platform/purchase/Purchase.hpp"

#include "engine/Clock.hpp"

#include <limits>

namespace App::Purchase
{

namespace
{

constexpr float AsLongAsItTakes = std::numeric_limits<float>::infinity();

Routine Wait(int32_t (IPurchase::*status)(), float seconds)
{
    // With infinite seconds the end is infinite too, so the clock can't stop the loop and only a
    // status or an error does.
    const double end = Clock::RealTime() + double(seconds);
    while ((PurchaseImpl.get()->*status)() == 0 && !PurchaseImpl->IsError() && Clock::RealTime() < end)
        co_yield Frame{};
}

} // namespace

Routine Initialize()
{
    if (CurrentInitialize() == Status::Success)
        co_return;
    PurchaseImpl->ClearError();
    PurchaseImpl->Initialize();
    co_yield Wait(&IPurchase::GetInitializeStatus, Patience);
}

Routine Restore()
{
    PurchaseImpl->ClearError();
    PurchaseImpl->Restore();
    co_yield Wait(&IPurchase::GetRestoreStatus, Patience);
}

// The lists are taken by value because the coroutine still reads them after its first wait, when a
// caller's temporaries would be gone.
Routine DownloadProducts(std::vector<std::string> consumablesProductIds, std::vector<SubsProduct> subscriptionProducts)
{
    PurchaseImpl->ClearError();
    PurchaseImpl->ClearProductIds();
    if (!consumablesProductIds.empty())
    {
        for (const std::string& id : consumablesProductIds)
            PurchaseImpl->AddConsumablesProductId(id);
        PurchaseImpl->RequestConsumablesProductInfo();
        co_yield Wait(&IPurchase::GetDownloadStatus, Patience);
        // Still None means an error or 30 silent seconds, and the subscriptions are then not asked
        // for.
        if (CurrentDownload() == Status::None)
            co_return;
    }
    if (subscriptionProducts.empty())
        co_return;
    for (const SubsProduct& product : subscriptionProducts)
        PurchaseImpl->AddSubscriptionProductId(product.ProductId, product.Group, product.Grade);
    PurchaseImpl->RequestSubscriptionProductInfo();
    co_yield Wait(&IPurchase::GetDownloadStatus, Patience);
}

Routine Buy(std::string productId, std::string obfuscatedAccountId, std::string obfuscatedProfileId)
{
    PurchaseImpl->ClearError();
    PurchaseImpl->Buy(productId, obfuscatedAccountId, obfuscatedProfileId);
    co_yield Wait(&IPurchase::GetPurchaseStatus, AsLongAsItTakes);
}

Routine Consume(std::string transactionId)
{
    PurchaseImpl->ClearError();
    PurchaseImpl->Consume(transactionId);
    co_yield Wait(&IPurchase::GetConsumeStatus, Patience);
}

} // namespace App::Purchase
