#pragma once
#include <string>
#include <string_view>

namespace Shared
{

// The game's name in the store, which stands before the names of its products.
inline constexpr std::string_view StorePackageName = "app.hovra";
inline std::string GetStoreProductId(std::string_view productId)
{
    return std::string(StorePackageName) + "." + std::string(productId);
}

// What the store and the receipt call an account, so that nobody learns its id.
std::string HashAccountId(std::string_view accountId);

} // namespace Shared
