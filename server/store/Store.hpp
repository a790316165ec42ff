#pragma once
#include "records/protocol/purchase.hpp"
#include "records/server/state.hpp"
#include "server/game/MasterStore.hpp"
#include "server/http/HttpServer.hpp"

namespace Server
{

// Sells Pearls for play money, in place of a phone's store. It knows its products and what was paid for on which
// device, and nothing of players; a purchase stays in its books until the game says that it has arrived, and the device
// can't pay for the same again before.
class Store
{
public:
    Store(std::string file, const MasterStore& design);

    // "Products", "Orders", "Buy" and "Consume": a StoreRequest as JSON, a StoreAnswer back.
    HttpServer::Answer Run(std::string_view wish, const std::string& body, std::string_view language, Time now);

private:
    List<Ref<StoreProduct>> GetProducts(std::string_view language) const;
    List<Ref<StoreOrder>> GetOrders(std::string_view deviceId) const;
    bool Buy(const StoreRequest& request, Time now); // false for a product that it doesn't have
    void Consume(const StoreRequest& request);
    void Keep(Ref<ServerStore> books); // in place of the old ones, once they are saved

    std::string _file;
    const MasterStore& _design;
    Ref<ServerStore> _books;
};

} // namespace Server
