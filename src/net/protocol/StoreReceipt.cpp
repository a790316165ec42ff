#include "net/protocol/StoreReceipt.hpp"

#include "net/protocol/Hash.hpp"

namespace Shared
{

std::string SignReceipt(std::string_view receipt)
{
    return ToHex(ComputeHash(HashAlgorithm::Sha256, receipt, HOVRA_STORE_KEY));
}

std::string HashAccountId(std::string_view accountId)
{
    return ToHex(ComputeHash(HashAlgorithm::Sha256, accountId), true);
}

} // namespace Shared
