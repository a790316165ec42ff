// Records to bytes and back, through the static field table that each record type has. MessagePack on the wire and in
// the files, JSON for what people read.
#pragma once
#include "base/Record.hpp"

#include <optional>
#include <string>
#include <string_view>

namespace Shared
{

std::string PackValue(const TypeInfo& type, const void* value);
bool UnpackValue(const TypeInfo& type, void* value, std::string_view bytes);
std::string ValueToJson(const TypeInfo& type, const void* value);
bool ValueFromJson(const TypeInfo& type, void* value, std::string_view json);

// `Pack(userData)` with a Ref<UserData>, or with any other type that a field may have: List<Ref<MstCharaRecord>>, …
template <class T>
std::string Pack(const T& value)
{
    return PackValue(TypeOf<T>::Info, &value);
}

// False, and the value is half read, when the bytes are not exactly one value of this type.
template <class T>
bool Unpack(std::string_view bytes, T& value)
{
    return UnpackValue(TypeOf<T>::Info, &value, bytes);
}

template <class T>
std::string ToJson(const T& value)
{
    return ValueToJson(TypeOf<T>::Info, &value);
}

template <class T>
bool FromJson(std::string_view json, T& value)
{
    return ValueFromJson(TypeOf<T>::Info, &value, json);
}

// The rows of a design table, which stand side by side in memory. Reading gives none when the bytes are no such rows.
std::string PackRows(const RecordInfo& record, const void* rows, size_t count);
std::shared_ptr<void> UnpackRows(const RecordInfo& record, std::string_view bytes, size_t& count);
std::shared_ptr<void> RowsFromJson(const RecordInfo& record, std::string_view json, size_t& count);

// The compressed form of packed bytes, in blocks. Reading takes all three forms that exist; nothing comes back when
// the bytes are damaged or would grow beyond the limit.
std::string Compress(std::string_view packed);
std::optional<std::string> Expand(std::string_view compressed, size_t limit = size_t(1) << 30);

} // namespace Shared
