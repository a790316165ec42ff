/*
 * Turns an account's id into 64 capital hexadecimal digits of SHA-256.
 */
#include "net/protocol/StoreReceipt.hpp"

#include "net/protocol/Hash.hpp"

namespace Shared
{

std::string HashAccountId(std::string_view accountId)
{
    return ToHex(ComputeHash(HashAlgorithm::Sha256, accountId), true);
}

} // namespace Shared
