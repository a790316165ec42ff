#pragma once
#include "platform/phone/Phone.hpp"

namespace App
{

// The phone's store. Nothing here waits: whatever takes time has a status that is asked for, and an error stays until
// it is cleared.
class IPurchase
{
public:
    virtual ~IPurchase() = default;

    virtual void Initialize() = 0;
    virtual int32_t GetInitializeStatus() = 0;
    virtual void Terminate() = 0;
    virtual void Restore() = 0;
    virtual int32_t GetRestoreStatus() = 0;
    virtual bool CanMakePayments() = 0;
    virtual bool HasPendingPurchase() = 0; // accepted, and not yet paid

    virtual void ClearProductIds() = 0;
    virtual void AddConsumablesProductId(const std::string& productId) = 0;
    virtual void AddSubscriptionProductId(const std::string& productId, int32_t group, int32_t grade) = 0;
    virtual void RequestConsumablesProductInfo() = 0;
    virtual void RequestSubscriptionProductInfo() = 0;
    virtual int32_t GetDownloadStatus() = 0;
    virtual std::string GetPrice(const std::string& productId) = 0;
    virtual std::string GetTitle(const std::string& productId) = 0;
    virtual std::string GetContent(const std::string& productId) = 0;
    virtual std::string GetPriceCurrencyCode(const std::string& productId) = 0;
    virtual double GetPriceAmount(const std::string& productId) = 0;
    virtual std::string GetProductType(const std::string& productId) = 0;

    virtual void Buy(const std::string& productId, const std::string& accountId, const std::string& profileId) = 0;
    virtual int32_t GetPurchaseStatus() = 0;
    virtual int32_t GetTransactionNum() = 0; // paid, and not yet consumed
    virtual std::string GetTransactionId(int32_t index) = 0;
    virtual std::string GetProductId(const std::string& transactionId) = 0;
    virtual std::string GetReceipt(const std::string& transactionId) = 0;
    virtual std::string GetSignature(const std::string& transactionId) = 0;
    virtual bool IsPromotionCode(const std::string& transactionId) = 0;
    virtual void Consume(const std::string& transactionId) = 0;
    virtual int32_t GetConsumeStatus() = 0;

    virtual bool IsError() = 0;
    virtual int32_t GetErrorCode() = 0;
    virtual void ClearError() = 0;
    virtual void SetSimulateAskToBuyInSandBox(bool isOn) = 0;
};

// Through the billing plugin.
class PurchaseAndroid final : public IPurchase
{
public:
    static constexpr const char* AndroidClassName = "com.drell.qel.qelpurchase.PurchaseManager";

    void Initialize() override { Check().Call("initialize"); }
    int32_t GetInitializeStatus() override { return Check().Call<int32_t>("getInitializeStatus"); }
    void Terminate() override
    {
        if (_class)
            _class.Call("destroyInstance");
        _class = _instance = {};
    }
    void Restore() override {}
    int32_t GetRestoreStatus() override { return 1; }
    bool CanMakePayments() override { return true; }
    bool HasPendingPurchase() override { return Check().Call<bool>("hasPendingPurchase"); }

    void ClearProductIds() override { Check().Call("clearRequestProductInfo"); }
    void AddConsumablesProductId(const std::string& productId) override
    {
        Check().Call("addRequestInAppProductInfo", productId);
    }
    void AddSubscriptionProductId(const std::string& productId, int32_t group, int32_t grade) override
    {
        Check().Call("addRequestSubsProductInfo", productId, group, grade);
    }
    void RequestConsumablesProductInfo() override { Check().Call("requestInAppProductInfo"); }
    void RequestSubscriptionProductInfo() override { Check().Call("requestSubsProductInfo"); }
    int32_t GetDownloadStatus() override { return Check().Call<int32_t>("getRequestProductInfoStatus"); }
    std::string GetPrice(const std::string& id) override { return Check().Call<std::string>("getPrice", id); }
    std::string GetTitle(const std::string& id) override { return Check().Call<std::string>("getTitle", id); }
    std::string GetContent(const std::string& id) override { return Check().Call<std::string>("getContent", id); }
    std::string GetPriceCurrencyCode(const std::string& id) override
    {
        return Check().Call<std::string>("getPriceCurrencyCode", id);
    }
    double GetPriceAmount(const std::string& id) override { return Check().Call<double>("getPriceAmount", id); }
    std::string GetProductType(const std::string& id) override
    {
        return Check().Call<std::string>("getProductType", id);
    }

    void Buy(const std::string& productId, const std::string& accountId, const std::string& profileId) override
    {
        Check().Call("buy", productId, accountId, profileId);
    }
    int32_t GetPurchaseStatus() override { return Check().Call<int32_t>("getPurchaseStatus"); }
    int32_t GetTransactionNum() override { return Check().Call<int32_t>("getTransactionNum"); }
    std::string GetTransactionId(int32_t index) override
    {
        return Check().Call<std::string>("getTransactionId", index);
    }
    std::string GetProductId(const std::string& id) override { return Check().Call<std::string>("getProductId", id); }
    std::string GetReceipt(const std::string& id) override { return Check().Call<std::string>("getReceipt", id); }
    std::string GetSignature(const std::string& id) override { return Check().Call<std::string>("getSignature", id); }
    bool IsPromotionCode(const std::string& id) override { return Check().Call<bool>("isPromotionCode", id); }
    void Consume(const std::string& transactionId) override { Check().Call("consumePurchase", transactionId); }
    int32_t GetConsumeStatus() override { return Check().Call<int32_t>("getConsumeStatus"); }

    bool IsError() override { return Check().Call<bool>("isError"); }
    int32_t GetErrorCode() override { return Check().Call<int32_t>("getErrorCode"); }
    void ClearError() override { Check().Call("clearError"); }
    void SetSimulateAskToBuyInSandBox(bool) override {}

private:
    const PhoneObject& Check()
    {
        if (!_class)
            _class = PhoneObject::Class(AndroidClassName);
        if (!_instance)
            _instance = _class.Call<PhoneObject>("getInstance");
        return _instance;
    }

    PhoneObject _class, _instance;
};

// Where no store exists: all goes well, and nothing can be paid.
class PurchaseEditor final : public IPurchase
{
public:
    void Initialize() override {}
    int32_t GetInitializeStatus() override { return 1; }
    void Terminate() override {}
    void Restore() override {}
    int32_t GetRestoreStatus() override { return 1; }
    bool CanMakePayments() override { return false; }
    bool HasPendingPurchase() override { return false; }
    void ClearProductIds() override {}
    void AddConsumablesProductId(const std::string&) override {}
    void AddSubscriptionProductId(const std::string&, int32_t, int32_t) override {}
    void RequestConsumablesProductInfo() override {}
    void RequestSubscriptionProductInfo() override {}
    int32_t GetDownloadStatus() override { return 1; }
    std::string GetPrice(const std::string&) override { return {}; }
    std::string GetTitle(const std::string&) override { return {}; }
    std::string GetContent(const std::string&) override { return {}; }
    std::string GetPriceCurrencyCode(const std::string&) override { return {}; }
    double GetPriceAmount(const std::string&) override { return 0; }
    std::string GetProductType(const std::string&) override { return {}; }
    void Buy(const std::string&, const std::string&, const std::string&) override {}
    int32_t GetPurchaseStatus() override { return 1; }
    int32_t GetTransactionNum() override { return 0; }
    std::string GetTransactionId(int32_t) override { return {}; }
    std::string GetProductId(const std::string&) override { return {}; }
    std::string GetReceipt(const std::string&) override { return {}; }
    std::string GetSignature(const std::string&) override { return {}; }
    bool IsPromotionCode(const std::string&) override { return false; }
    void Consume(const std::string&) override {}
    int32_t GetConsumeStatus() override { return 1; }
    bool IsError() override { return false; }
    int32_t GetErrorCode() override { return 0; }
    void ClearError() override {}
    void SetSimulateAskToBuyInSandBox(bool) override {}
};

} // namespace App
