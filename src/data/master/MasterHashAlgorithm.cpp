/*
 * Turns a table's packed bytes into a version, and a list of versions into one by hashing them
 * joined together.
 */
#include "data/master/MasterHashAlgorithm.hpp"

#include "net/protocol/Hash.hpp"

namespace Shared
{

std::string MasterHashAlgorithmSHA512Managed::CalcTableVersion(std::string_view packedArray)
{
    return ToHex(ComputeHash(HashAlgorithm::Sha512, packedArray), true);
}

std::string MasterHashAlgorithmSHA512Managed::CalcHashListVersion(const List<Ref<MasterHash>>& masterHashes)
{
    if (masterHashes.empty())
        throw std::invalid_argument("no tables, no version");
    // No separator goes between them: "AB" and "CD" are hashed as "ABCD".
    std::string versions;
    for (const auto& hash : masterHashes)
        versions += hash->Version;
    return CalcTableVersion(versions);
}

} // namespace Shared
