#pragma once
#include "engine/Routine.hpp"
#include "platform/purchase/IPurchase.hpp"

#include <vector>

// The store, for whoever can wait. A wait ends with a status, with an error, or, except while the player pays, when the
// store has said nothing for too long; the status is then still None.
namespace App::Purchase
{

enum class Status : int32_t
{
    None,
    Success,
    Failed
};
enum class PurchaseStatus : int32_t
{
    None,
    Success,
    Canceled,
    Failed
};

struct SubsProduct
{
    std::string ProductId;
    int32_t Group = 0, Grade = 0;
};

constexpr float Patience = 30; // seconds

inline std::shared_ptr<IPurchase> PurchaseImpl = std::make_shared<PurchaseAndroid>();

Routine Initialize();
Routine Restore();
Routine DownloadProducts(std::vector<std::string> consumablesProductIds, std::vector<SubsProduct> subscriptionProducts);
Routine Buy(std::string productId, std::string obfuscatedAccountId, std::string obfuscatedProfileId);
Routine Consume(std::string transactionId);

inline Status CurrentInitialize() { return Status(PurchaseImpl->GetInitializeStatus()); }
inline Status CurrentRestore() { return Status(PurchaseImpl->GetRestoreStatus()); }
inline Status CurrentDownload() { return Status(PurchaseImpl->GetDownloadStatus()); }
inline PurchaseStatus CurrentPurchase() { return PurchaseStatus(PurchaseImpl->GetPurchaseStatus()); }
inline Status CurrentConsume() { return Status(PurchaseImpl->GetConsumeStatus()); }

} // namespace App::Purchase
