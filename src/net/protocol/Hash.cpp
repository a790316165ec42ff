/*
 * Computes digests through OpenSSL and writes bytes as hexadecimal text; CalcTableVersion chains
 * the two. ComputeHash returns raw bytes, 16 for MD5, 32 for SHA-256 and 64 for SHA-512.
 */
#include "net/protocol/Hash.hpp"

#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

namespace Shared
{

// The enum's value is the index into digests, so the two have to keep the same order.
std::string ComputeHash(HashAlgorithm algorithm, std::string_view bytes, std::string_view salt)
{
    // Fetched once: looking an algorithm up costs more than a short digest.
    static EVP_MD* const digests[] = {EVP_MD_fetch(nullptr, "MD5", nullptr), EVP_MD_fetch(nullptr, "SHA256", nullptr),
        EVP_MD_fetch(nullptr, "SHA512", nullptr)};

    const std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    // Nothing separates bytes and salt: "ab" with the salt "c" gives the digest of "abc".
    if (!EVP_DigestInit_ex2(context.get(), digests[int(algorithm)], nullptr)
        || !EVP_DigestUpdate(context.get(), bytes.data(), bytes.size())
        || !EVP_DigestUpdate(context.get(), salt.data(), salt.size())
        || !EVP_DigestFinal_ex(context.get(), reinterpret_cast<unsigned char*>(digest.data()), &size))
        throw std::runtime_error("no digest");
    digest.resize(size);
    return digest;
}

std::string ToHex(std::string_view bytes, bool isUpper)
{
    const char* const digits = isUpper ? "0123456789ABCDEF" : "0123456789abcdef";
    std::string text;
    // Through uint8_t, since a char may be signed: 0xAF gives 10 and 15, hence "af".
    for (const char byte : bytes)
        (text += digits[uint8_t(byte) >> 4]) += digits[uint8_t(byte) & 15];
    return text;
}

std::string CalcTableVersion(std::string_view packedArray)
{
    return ToHex(ComputeHash(HashAlgorithm::Sha512, packedArray), true);
}

} // namespace Shared
