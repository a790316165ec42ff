#pragma once
#include "engine/Coroutine.hpp"
#include "engine/Reply.hpp"
#include "platform/phone/Phone.hpp"
#include "records/protocol/purchase.hpp"

namespace App
{

// The phone's store, as the local server plays it: for play money. Whatever takes time goes on while its status is
// asked for.
class StorePlugin final : public PhonePlugin, public Tracked
{
public:
    static constexpr const char* ClassName = "com.drell.qel.qelpurchase.PurchaseManager";
    StorePlugin();

private:
    // Statuses as the game knows them; those of a purchase have one more.
    static constexpr int32_t None = 0, Success = 1, Failed = 2, PurchaseCanceled = 2, PurchaseFailed = 3;
    enum ErrorCode : int32_t
    {
        Unreachable = 1,
        Refused = 2
    };

    void Begin(Routine work, int32_t& status);
    int32_t Poll(const int32_t& status);
    Routine Connect();
    Routine FetchProducts();
    Routine Buy(std::string productId, std::string accountHash);
    Routine Consume(std::string transactionId);
    Reply<Ref<StoreAnswer>> Ask(std::string wish, StoreRequest request); // none when it fails
    const StoreProduct* FindProduct(const std::string& productId) const;
    const StoreOrder* FindOrder(const std::string& transactionId) const;

    Coroutine _work;
    int32_t _initializeStatus = None, _productStatus = None, _purchaseStatus = None, _consumeStatus = None;
    int32_t _errorCode = 0; // 0: no error
    List<Text> _wantedIds;
    List<Ref<StoreProduct>> _products;
    List<Ref<StoreOrder>> _orders; // paid for, not yet consumed
};

} // namespace App
