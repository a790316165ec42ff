/*
 * Hashes the id written twice, followed by the salt, into 32 capital hexadecimal digits.
 */
#include "net/protocol/SecureId.hpp"

#include "net/protocol/Hash.hpp"

namespace Shared
{

std::string ComputeSecureId(std::string_view accountId)
{
    return ToHex(ComputeHash(HashAlgorithm::Md5, std::string(accountId).append(accountId), HOVRA_ID_SALT), true);
}

} // namespace Shared
