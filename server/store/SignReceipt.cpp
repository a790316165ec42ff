/*
 * Hashes the receipt with SHA-256 and the store's key and returns it in hex.
 */
#include "server/store/SignReceipt.hpp"

#include "net/protocol/Hash.hpp"

namespace Server
{

std::string SignReceipt(std::string_view receipt)
{
    return Shared::ToHex(Shared::ComputeHash(Shared::HashAlgorithm::Sha256, receipt, HOVRA_STORE_KEY));
}

} // namespace Server
