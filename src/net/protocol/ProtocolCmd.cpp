/*
 * Writes a message as a list of its key and its record, and builds the record back from such
 * bytes. On the way back FindMessage turns the key into the MessageInfo that tells which record to
 * make, so the caller names no type.
 */
#include "net/protocol/ProtocolCmd.hpp"

#include "base/Codec.hpp"
#include "base/PackReader.hpp"
#include "base/PackWriter.hpp"

namespace Shared
{

std::string PackCmd(const RecordInfo& info, const void* record)
{
    PackWriter to;
    const MessageInfo* message = FindMessage(info);
    if (!message || !record)
    {
        to.Nil();
        return to.Take();
    }
    to.ListHead(2);
    to.Signed(message->Key);
    to.Raw(PackValue({.Kind = TypeKind::Value, .Record = &info}, record));
    return to.Take();
}

ProtocolCmd UnpackCmd(std::string_view bytes)
{
    PackReader from(bytes);
    if (from.TakeNil())
        return {};
    if (from.ListHead() != 2)
        throw PackError("a message has two parts");
    const MessageInfo* message = FindMessage(int32_t(from.Signed(INT32_MIN, INT32_MAX)));
    if (!message)
    {
        from.Skip();
        return {};
    }
    if (from.TakeNil())
        return {};
    ProtocolCmd command{message, message->Record->New()};
    // The reader tells its place by what is left: of 100 bytes with 97 left, the record starts at
    // offset 3.
    const std::string_view rest = bytes.substr(bytes.size() - from.Left());
    if (!UnpackValue({.Kind = TypeKind::Value, .Record = message->Record}, command.Record.get(), rest))
        throw PackError("a damaged message: " + std::string(message->Record->Name));
    return command;
}

} // namespace Shared
