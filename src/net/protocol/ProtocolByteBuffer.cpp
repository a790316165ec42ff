/*
 * Sending packs a record, compresses it, puts the header before it and enciphers the whole if its
 * kind asks for that. Receiving undoes these steps in the opposite order and gives up at the first
 * that fails. The digest covers the compressed payload, so damage is found before anything is
 * expanded.
 */
#include "net/protocol/ProtocolByteBuffer.hpp"

#include "base/Codec.hpp"
#include "base/PackReader.hpp"
#include "net/protocol/Hash.hpp"

namespace Shared::ProtocolByteBuffer
{

namespace
{

constexpr size_t LengthSize = 4;

} // namespace

std::string CreateBuffer(std::string_view payload)
{
    // The digest fills bytes 4 to 35; the rest of the header stays zero. A payload of 300 bytes
    // begins with 0x2C, 0x01, 0, 0.
    std::string envelope(HeaderSize, '\0');
    for (size_t i = 0; i < LengthSize; ++i)
        envelope[i] = char(payload.size() >> (8 * i));
    const std::string digest = ComputeHash(HashAlgorithm::Sha256, payload);
    envelope.replace(LengthSize, digest.size(), digest);
    envelope += payload;
    return envelope;
}

std::optional<std::string_view> GetMainData(std::string_view envelope)
{
    if (envelope.size() < HeaderSize)
        return std::nullopt;
    uint32_t length = 0;
    for (size_t i = 0; i < LengthSize; ++i)
        length |= uint32_t(uint8_t(envelope[i])) << (8 * i);
    const std::string_view payload = envelope.substr(HeaderSize);
    const std::string digest = ComputeHash(HashAlgorithm::Sha256, payload);
    // The length must match exactly, so a body that was cut short fails, and so does one with
    // bytes added.
    if (payload.size() != length || envelope.substr(LengthSize, digest.size()) != digest)
        return std::nullopt;
    return payload;
}

std::optional<std::string> SendSecurityProcess(
    const MessageInfo& kind, std::string_view payload, const AppCryptor* cipher)
{
    // This limit also keeps the length within the header's four bytes.
    if (payload.size() > MostPayload)
        return std::nullopt;
    std::string envelope = CreateBuffer(payload);
    if (!kind.IsEnciphered)
        return envelope;
    return cipher ? cipher->Encrypt(envelope) : std::nullopt;
}

std::optional<std::string> RecvSecurityProcess(const MessageInfo& kind, std::string_view body, const AppCryptor* cipher)
{
    std::optional<std::string> plain;
    if (kind.IsEnciphered)
    {
        plain = cipher ? cipher->Decrypt(body) : std::nullopt;
        if (!plain)
            return std::nullopt;
        // From here body and the payload found in it point into plain, which ends with this
        // function; hence the copy that is returned.
        body = *plain;
    }
    const auto payload = GetMainData(body);
    return payload ? std::optional(std::string(*payload)) : std::nullopt;
}

std::optional<std::string> Wrap(const RecordInfo& info, const void* message)
{
    const MessageInfo* kind = FindMessage(info);
    return kind ? SendSecurityProcess(*kind, Compress(PackCmd(info, message))) : std::nullopt;
}

ProtocolCmd Unwrap(const RecordInfo& expected, std::string_view body, size_t most)
{
    // The expected kind decides only how the body is opened. The kind of the result comes from the
    // key inside, so the caller has to ask through As.
    const MessageInfo* kind = FindMessage(expected);
    const auto payload = kind ? RecvSecurityProcess(*kind, body) : std::nullopt;
    const auto packed = payload ? Expand(*payload, most) : std::nullopt;
    if (!packed)
        return {};
    try
    {
        return UnpackCmd(*packed);
    }
    catch (const PackError&)
    {
        return {};
    }
}

} // namespace Shared::ProtocolByteBuffer
