/*
 * Derives a 32-byte key and a 16-byte vector from each build setting and runs AES-256-CBC over
 * whole strings. Material makes both pairs once, on first use. Run serves both directions, and
 * what it changes is local to the call.
 */
#include "net/protocol/AppCryptor.hpp"

#include "net/protocol/Hash.hpp"

#include <memory>
#include <openssl/evp.h>

namespace Shared
{

namespace
{

struct KeyMaterial
{
    std::string Key, Vector;

    explicit KeyMaterial(std::string_view setting)
        : Key(ComputeHash(HashAlgorithm::Sha256, setting)),
          Vector(ComputeHash(HashAlgorithm::Sha256, setting, "vector").substr(0, 16))
    {
    }
};

const KeyMaterial& Material(AppCryptor::FuncType type)
{
    static const KeyMaterial file(HOVRA_FILE_KEY), network(HOVRA_NETWORK_KEY);
    return type == AppCryptor::FuncType::File ? file : network;
}

const unsigned char* Raw(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }

} // namespace

std::optional<std::string> AppCryptor::Run(std::string_view bytes, bool isEncrypting) const
{
    static EVP_CIPHER* const cipher = EVP_CIPHER_fetch(nullptr, "AES-256-CBC", nullptr);
    constexpr size_t BlockSize = 16;

    const KeyMaterial& material = Material(_type);
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds up to a whole block: 5 bytes in make 16 out, and 16 make 32. Deciphering needs
    // no more room than this.
    std::string out(bytes.size() + BlockSize, '\0');
    auto* const to = reinterpret_cast<unsigned char*>(out.data());
    int size = 0, last = 0;
    // EVP takes the length as an int, so a longer input is refused before the cast; the block held
    // back keeps size + last within an int too.
    if (bytes.size() > size_t(INT32_MAX) - BlockSize
        || !EVP_CipherInit_ex2(context.get(), cipher, Raw(material.Key), Raw(material.Vector), isEncrypting, nullptr)
        || !EVP_CipherUpdate(context.get(), to, &size, Raw(bytes), int(bytes.size()))
        || !EVP_CipherFinal_ex(context.get(), to + size, &last))
        return std::nullopt;
    out.resize(size_t(size + last));
    return out;
}

} // namespace Shared
