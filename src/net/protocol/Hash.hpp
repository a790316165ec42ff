#pragma once
#include <string>
#include <string_view>

namespace Shared
{

enum class HashAlgorithm
{
    Md5,
    Sha256,
    Sha512
};

// The digest of the bytes, then of the salt. Any thread.
std::string ComputeHash(HashAlgorithm algorithm, std::string_view bytes, std::string_view salt = {});
std::string ToHex(std::string_view bytes, bool isUpper = false);

// What names the contents of a design table and guards those of a save: SHA-512 in capital hexadecimal digits.
std::string CalcTableVersion(std::string_view packedArray);

} // namespace Shared
