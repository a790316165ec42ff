/*
 * Two running digests behind one interface: Create picks one, Add takes the pieces in the order of
 * the file, and Hash gives the result. MD5 keeps its state in an OpenSSL context, CRC32 in a
 * single number.
 */
#include "net/transport/HashCalculator.hpp"

#include "net/protocol/Hash.hpp"

#include <openssl/evp.h>
#include <zlib.h>

namespace App
{

namespace
{

class HashCalculatorMD5 final : public IHashCalculator
{
public:
    HashCalculatorMD5() { EVP_DigestInit_ex(_context.get(), EVP_md5(), nullptr); }

    void Add(std::string_view bytes) override { EVP_DigestUpdate(_context.get(), bytes.data(), bytes.size()); }
    std::string Hash() override
    {
        std::string digest(16, '\0');
        EVP_DigestFinal_ex(_context.get(), reinterpret_cast<unsigned char*>(digest.data()), nullptr);
        return ToHex(digest, true);
    }

private:
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> _context{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

class HashCalculatorCRC32 final : public IHashCalculator
{
public:
    void Add(std::string_view bytes) override
    {
        _sum = uint32_t(crc32_z(_sum, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
    }
    std::string Hash() override
    {
        // Highest byte first, whatever the machine's own order, so that 0x0000ABCD becomes
        // "0000ABCD" with its leading zeros.
        const char bytes[] = {char(_sum >> 24), char(_sum >> 16), char(_sum >> 8), char(_sum)};
        return ToHex({bytes, sizeof bytes}, true);
    }

private:
    // Zero is where zlib starts a CRC-32, so a download without bytes gives "00000000".
    uint32_t _sum = 0;
};

} // namespace

std::unique_ptr<IHashCalculator> IHashCalculator::Create(HovHttp2::HashAlgorithmType type)
{
    switch (type)
    {
    case HovHttp2::HashAlgorithmType::MD5: return std::make_unique<HashCalculatorMD5>();
    case HovHttp2::HashAlgorithmType::CRC32: return std::make_unique<HashCalculatorCRC32>();
    default: return nullptr;
    }
}

} // namespace App
