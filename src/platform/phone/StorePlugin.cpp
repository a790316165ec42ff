#include "platform/phone/StorePlugin.hpp"

#include "base/Codec.hpp"
#include "core/define/EnvSettingConstant.hpp"
#include "data/rules/common/Find.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/TextLanguage.hpp"
#include "net/Http2Request.hpp"
#include "net/SilentGroup.hpp"
#include "net/WebAddress.hpp"
#include "platform/phone/NotificationPlugin.hpp"

#include <algorithm>

namespace App
{

StorePlugin::StorePlugin()
{
    On("initialize", [this] { Begin(Connect(), _initializeStatus); });
    On("getInitializeStatus", [this] { return Poll(_initializeStatus); });
    On("hasPendingPurchase", [] { return false; }); // play money is there at once
    On("clearRequestProductInfo", [this] { _wantedIds.clear(); });
    On("addRequestInAppProductInfo", [this](std::string productId) { _wantedIds.push_back(productId); });
    On("addRequestSubsProductInfo",
        [this](std::string productId, int32_t, int32_t) { _wantedIds.push_back(productId); });
    On("requestInAppProductInfo", [this] { Begin(FetchProducts(), _productStatus); });
    On("requestSubsProductInfo", [this] { Begin(FetchProducts(), _productStatus); });
    On("getRequestProductInfoStatus", [this] { return Poll(_productStatus); });

    const auto onProduct = [this](const char* operation, auto StoreProduct::* field)
    {
        On(operation,
            [this, field](std::string productId)
            {
                const StoreProduct* product = FindProduct(productId);
                using Value = std::remove_cvref_t<decltype(product->*field)>;
                if constexpr (std::is_same_v<Value, double>)
                    return product ? product->*field : 0;
                else
                    return product ? std::string(product->*field) : std::string();
            });
    };
    onProduct("getPrice", &StoreProduct::Price);
    onProduct("getTitle", &StoreProduct::Title);
    onProduct("getContent", &StoreProduct::Content);
    onProduct("getPriceCurrencyCode", &StoreProduct::PriceCurrencyCode);
    onProduct("getPriceAmount", &StoreProduct::PriceAmount);
    On("getProductType", [this](std::string productId) { return std::string(FindProduct(productId) ? "inapp" : ""); });

    On("buy", [this](std::string productId, std::string accountId, std::string)
        { Begin(Buy(std::move(productId), std::move(accountId)), _purchaseStatus); });
    On("getPurchaseStatus", [this] { return Poll(_purchaseStatus); });
    On("getTransactionNum", [this] { return int32_t(_orders.size()); });
    On("getTransactionId", [this](int32_t index)
        { return size_t(index) < _orders.size() ? std::string(_orders[size_t(index)]->OrderId) : std::string(); });
    const auto onOrder = [this](const char* operation, Text StoreOrder::* field)
    {
        On(operation,
            [this, field](std::string transactionId)
            {
                const StoreOrder* order = FindOrder(transactionId);
                return order ? std::string(order->*field) : std::string();
            });
    };
    onOrder("getProductId", &StoreOrder::ProductId);
    onOrder("getReceipt", &StoreOrder::Receipt);
    onOrder("getSignature", &StoreOrder::Signature);
    On("isPromotionCode", [](std::string) { return false; });
    On("consumePurchase",
        [this](std::string transactionId) { Begin(Consume(std::move(transactionId)), _consumeStatus); });
    On("getConsumeStatus", [this] { return Poll(_consumeStatus); });

    On("isError", [this] { return _errorCode != 0; });
    On("getErrorCode", [this] { return _errorCode; });
    On("clearError", [this] { _errorCode = 0; });
}

void StorePlugin::Begin(Routine work, int32_t& status)
{
    status = None;
    _work.Start(std::move(work));
}

int32_t StorePlugin::Poll(const int32_t& status)
{
    if (status == None && _work.IsRunning())
        _work.Update();
    return status;
}

const StoreProduct* StorePlugin::FindProduct(const std::string& productId) const
{
    return FindFirst(_products, [&productId](const auto& product) { return product.ProductId == productId; });
}

const StoreOrder* StorePlugin::FindOrder(const std::string& transactionId) const
{
    return FindFirst(_orders, [&transactionId](const auto& order) { return order.OrderId == transactionId; });
}

Reply<Ref<StoreAnswer>> StorePlugin::Ask(std::string wish, StoreRequest request)
{
    const std::string server = EnvSettingConstant::GameServerUrl();
    const auto address = WebAddress::Parse(server);
    request.DeviceId = GetDeviceId();
    const auto post = MakeRef<Http2Request>();
    post->RequestHeaders = {"Accept-Language: " + std::string(TextLanguage), "Content-Type: application/json"};
    post->Post(server + "Store/" + wish, ToJson(MakeRef<StoreRequest>(std::move(request))),
        GetSilentGroup(address ? address->Authority() : "")->GroupId());
    co_yield post;
    Ref<StoreAnswer> read;
    const bool isRead = post->ResponseCode() == 200 && FromJson(post->Data(), read) && read;
    _errorCode = isRead ? 0 : post->ResponseCode() ? Refused : Unreachable;
    if (!isRead)
        co_return nullptr;
    _orders = read->Orders;
    co_return read;
}

Routine StorePlugin::Connect()
{
    const auto answer = co_await Ask("Orders", {});
    _initializeStatus = answer ? Success : Failed;
}

Routine StorePlugin::FetchProducts()
{
    const auto answer = co_await Ask("Products", {});
    if (answer)
    {
        _products = answer->Products;
        std::erase_if(_products, [this](const auto& product)
            { return std::ranges::find(_wantedIds, product->ProductId) == _wantedIds.end(); });
    }
    _productStatus = answer ? Success : Failed;
}

// The store asks by itself, over whatever the game shows.
Routine StorePlugin::Buy(std::string productId, std::string accountHash)
{
    const StoreProduct* product = FindProduct(productId);
    if (!product)
    {
        _purchaseStatus = PurchaseFailed;
        co_return;
    }
    const bool isJapanese = TextLanguage == "ja";
    const auto question = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
    question->Title = product->Title;
    question->Message = (isJapanese ? "おもちゃのお金で" : "Pay ") + product->Price
        + (isJapanese ? "を支払いますか。\n本物のお金はかかりません" : " of play money?\nNo real money is spent.");
    question->ButtonSet = Dialog::ButtonSetType::YesNo;
    question->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    if (co_await DialogManager::Ask(question) != Dialog::ButtonType::Yes)
    {
        _purchaseStatus = PurchaseCanceled;
        co_return;
    }
    // The answer to an earlier payment may have got lost. What it paid for arrives first, and costs nothing more.
    co_yield Ask("Orders", {});
    if (!_errorCode && _orders.empty())
        co_yield Ask("Buy", {.ProductId = productId, .AccountHash = accountHash});
    _purchaseStatus = _errorCode ? PurchaseFailed : Success;
}

Routine StorePlugin::Consume(std::string transactionId)
{
    const auto answer = co_await Ask("Consume", {.OrderId = transactionId});
    _consumeStatus = answer ? Success : Failed;
}

} // namespace App
