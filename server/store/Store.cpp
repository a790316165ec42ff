/*
 * Keeps a shop's open orders in one JSON file and answers four wishes about them. Run reads the
 * request, lets Buy or Consume change the books first and then answers with the orders the device
 * still has. Both changes work on new books made from the old ones, and Keep takes these over only
 * once they are on disk, so the memory is never ahead of the file. An order lives from Buy to
 * Consume.
 */
#include "server/store/Store.hpp"

#include "base/Codec.hpp"
#include "base/Format.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "net/protocol/StoreReceipt.hpp"
#include "records/master/shop.hpp"
#include "server/store/SignReceipt.hpp"

#include <algorithm>
#include <set>

namespace Server
{

namespace
{

constexpr int32_t Android = 2;
constexpr size_t MostNames = 1000; // bytes, of a device and an account; far more than any has

} // namespace

Store::Store(std::string file, const MasterStore& design) : _file(std::move(file)), _design(design)
{
    // No file simply means new books. A file that can be parsed but holds no object counts as
    // damaged too, as the code below needs books that aren't null.
    const auto json = ReadWholeFile(_file);
    if (json && (!FromJson(*json, _books) || !_books))
    {
        Log::Error("server", "the store's damaged books were put aside");
        PutAside(_file);
    }
    if (!_books)
        _books = MakeRef<ServerStore>();
}

HttpServer::Answer Store::Run(std::string_view wish, const std::string& body, std::string_view language, Time now)
{
    constexpr const char* Json = "application/json";
    Ref<StoreRequest> request;
    // The limit is for both together: 600 bytes of device and 400 of account still pass, one more
    // is refused. Without a device the request is refused as well.
    const bool isRead = FromJson(body, request) && request && !request->DeviceId.empty()
        && request->DeviceId.size() + request->AccountHash.size() <= MostNames;
    // Buy runs only after a good read, so it can rely on the request. Below this line the request
    // is never null.
    if (!isRead || (wish == "Buy" && !Buy(*request, now)))
        return {.Body = "{}", .Status = 400, .ContentType = Json};
    // This comes before the orders are collected, so that the answer no longer lists the consumed
    // one.
    if (wish == "Consume")
        Consume(*request);
    const auto answer = MakeRef<StoreAnswer>();
    answer->Orders = GetOrders(request->DeviceId);
    if (wish == "Products")
        answer->Products = GetProducts(language);
    return {.Body = ToJson(answer), .ContentType = Json};
}

List<Ref<StoreProduct>> Store::GetProducts(std::string_view language) const
{
    List<Ref<StoreProduct>> products;
    // The table is that of the language, for the names and descriptions. Rows that can't be
    // unpacked give an empty list.
    const auto rows = MasterRows::Unpack(
        RecordOf<MstPurchaseRecord>::Info, _design.Table(language, "MstPurchaseRecord")->PackedArray, "");
    std::set<std::string> listed;
    for (size_t i = 0; rows && i < rows->Count(); ++i)
    {
        const auto& row = *static_cast<const MstPurchaseRecord*>(rows->At(i));
        if (row.OsType == Android && listed.insert(row.ProductId).second) // it may be sold several times
            products.push_back(MakeRef<StoreProduct>(StoreProduct{.ProductId = GetStoreProductId(row.ProductId),
                .Title = row.StoreName,
                .Content = row.StoreDescription,
                .Price = Format("¥{0:#,##0}", {row.PriceYen}),
                .PriceCurrencyCode = "JPY",
                .PriceAmount = double(row.PriceYen)}));
    }
    return products;
}

List<Ref<StoreOrder>> Store::GetOrders(std::string_view deviceId) const
{
    List<Ref<StoreOrder>> orders;
    for (const auto& order : _books->Orders)
        if (order->DeviceId == deviceId)
            orders.push_back(order->Order);
    return orders;
}

bool Store::Buy(const StoreRequest& request, Time now)
{
    // The ids are compared in the store's form, the one that GetProducts hands out.
    const bool isSold = _design.Master().Get<MstPurchaseRecord>().Find([&request](const auto& row)
                            { return row.OsType == Android && GetStoreProductId(row.ProductId) == request.ProductId; })
        != nullptr;
    if (!isSold)
        return false;
    if (std::ranges::any_of(GetOrders(request.DeviceId),
            [&request](const auto& order) { return order->ProductId == request.ProductId; }))
        return true; // the same request again, after the device has changed its network
    const auto books = MakeRef<ServerStore>(*_books);
    // Consume doesn't lower the count, so a number isn't given out twice: after order 4 comes "5",
    // even if 4 is gone by then.
    const Text number = std::to_string(++books->OrderCount);
    const Text receipt = ToJson(MakeRef<StoreReceipt>(StoreReceipt{.PackageName = std::string(StorePackageName),
        .ProductId = request.ProductId,
        .OrderId = number,
        .PurchaseTime = now,
        .ObfuscatedAccountId = request.AccountHash}));
    // The signature covers exactly this JSON text. Whoever writes the receipt anew, with other
    // spacing or order of fields, breaks it.
    const auto order = MakeRef<StoreOrder>(StoreOrder{
        .OrderId = number, .ProductId = request.ProductId, .Receipt = receipt, .Signature = SignReceipt(receipt)});
    books->Orders.push_back(MakeRef<ServerStoreOrder>(ServerStoreOrder{.DeviceId = request.DeviceId, .Order = order}));
    Keep(books);
    return true;
}

void Store::Consume(const StoreRequest& request)
{
    const auto isConsumed = [&request](const auto& order)
    { return order->DeviceId == request.DeviceId && order->Order->OrderId == request.OrderId; };
    const auto books = MakeRef<ServerStore>(*_books);
    // Books are written only if an order went. Consuming the same one twice does nothing the
    // second time.
    if (std::erase_if(books->Orders, isConsumed))
        Keep(books);
}

void Store::Keep(Ref<ServerStore> books)
{
    // The throw comes before the books are replaced, so a failed write leaves the old ones in
    // force.
    if (!WriteFileSafely(_file, ToJson(books), 0600))
        throw std::runtime_error("the store's books could not be saved");
    _books = std::move(books);
}

} // namespace Server
