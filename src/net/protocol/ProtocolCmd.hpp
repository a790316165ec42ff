#pragma once
#include "records/Messages.hpp"

#include <string>
#include <string_view>

namespace Shared
{

// Any message of the game server: its kind and its record. None for a key that this client doesn't know.
struct ProtocolCmd
{
    const MessageInfo* Info = nullptr;
    std::shared_ptr<void> Record;

    // The record, if the message is of this kind or derives from it.
    template <class T>
    Ref<T> As() const
    {
        for (const RecordInfo* type = Info ? Info->Record : nullptr; type; type = type->Base)
            if (type == &RecordOf<T>::Info)
                return Ref<T>(std::static_pointer_cast<T>(Record));
        return nullptr;
    }
};

// [key, record], or nil for a record that is no message.
std::string PackCmd(const RecordInfo& info, const void* record);
template <class T>
std::string PackCmd(const T& message)
{
    return PackCmd(RecordOf<T>::Info, &message);
}
// Throws PackError for bytes that are no message; a nil or an unknown key is none.
ProtocolCmd UnpackCmd(std::string_view bytes);

} // namespace Shared
