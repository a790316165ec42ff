#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "core/SingletonComponent.hpp"
#include "engine/Reply.hpp"
#include "records/master/message_ids_names.hpp"
#include "records/user/item_model_names.hpp"

#include <map>
#include <optional>
#include <vector>

namespace App
{

// Buys Pearls for money. The store takes the money and keeps the purchase until the game server has handed out the
// goods: whatever ends in the middle goes on from there, and only the server judges a receipt.
class AppPurchase final : public SingletonComponent<AppPurchase>
{
public:
    struct Product // as the store shows it
    {
        std::string Title, Content, Price, PriceCurrencyCode;
        double PriceAmount = 0;
    };
    // What the shop shows on the way.
    static inline Callback<Routine()> ShowAgeVerifyDialog;
    static inline Callback<Routine(std::string title)> ShowPurchaseSuccessDialog;

    bool CheckAge = true; // a purchase needs a known age, and the month's limit for it
    bool IsInitialized = false;
    std::map<std::string, Product> Products; // by the store's ids
    Callback<void(List<Ref<ItemModel>> items, int64_t purchaseId)> BuyCallback; // for all that the server accepts
    int32_t PayAmountThisMonth = -1; // in yen, as last heard; below 0 before that

    Routine Initialize();
    Routine Reconnect(); // the store says anew what is paid for; its products have to be downloaded again
    Routine DownloadProducts(std::vector<std::string> productIds); // a failure leaves the old ones
    Routine DownloadAllProducts(); // of this platform
    Routine Buy(std::string productId);
    bool HasPurchaseTransaction() const;
    Routine CompleteRemainingPurchase() { return ExecutePurchase(); }
    // None when the server doesn't say how much it was this month.
    Reply<std::optional<bool>> CheckPayAmount(int32_t priceYen);

    static bool NeedUpdateAge();

private:
    struct Delivery;

    void OnSingletonAwake() override;
    void WhenStarted() override { Run(Initialize()); }
    Reply<bool> CheckAgeAndLimit(std::string productId); // whether the player may go on
    Routine ExecutePurchase();
    Routine Deliver(std::string transactionId);
    static Routine ShowDialog(MstMessageTypeEnum title, std::string message);
    Routine ShowSuccessDialog(int64_t purchaseId);
};

} // namespace App
