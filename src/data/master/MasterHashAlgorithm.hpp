#pragma once
#include "records/protocol/master_data.hpp"

#include <string>

namespace Shared
{

// Versions of the design tables: the SHA-512 of a table's packed bytes, and of a whole list of versions.
struct MasterHashAlgorithmSHA512Managed
{
    static std::string CalcTableVersion(std::string_view packedArray); // 128 upper-case hexadecimal digits
    // In the order of the list. Throws for an empty one.
    static std::string CalcHashListVersion(const List<Ref<MasterHash>>& masterHashes);
};

} // namespace Shared
