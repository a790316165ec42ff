// What travels: a message, compressed, behind its length and its digest, enciphered as a whole for most kinds.
#pragma once
#include "net/protocol/AppCryptor.hpp"
#include "net/protocol/ProtocolCmd.hpp"

namespace Shared::ProtocolByteBuffer
{

constexpr size_t HeaderSize = 68; // four bytes of length, little-endian, and 64 for the digest
constexpr size_t MostPayload = 256u << 20;

// None when the cipher fails: an enciphered kind never goes out plain. Without a cipher such a kind fails too.
std::optional<std::string> SendSecurityProcess(
    const MessageInfo& kind, std::string_view payload, const AppCryptor* cipher = &NetworkCryptor);
// The payload; none for a wrong length, digest or cipher.
std::optional<std::string> RecvSecurityProcess(
    const MessageInfo& kind, std::string_view body, const AppCryptor* cipher = &NetworkCryptor);

std::string CreateBuffer(std::string_view payload);
std::optional<std::string_view> GetMainData(std::string_view envelope); // checked

// All of it at once: record to body, and body to record of the kind that is expected.
std::optional<std::string> Wrap(const RecordInfo& info, const void* message);
// None when anything is wrong, or when the message is longer than that.
ProtocolCmd Unwrap(const RecordInfo& expected, std::string_view body, size_t most = MostPayload);

} // namespace Shared::ProtocolByteBuffer
