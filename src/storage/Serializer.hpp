// Records to files and back, whole, in one of two forms. Plain data in and out, so that workers may do it too.
#pragma once
#include "base/Codec.hpp"
#include "core/App.hpp"
#include "net/protocol/AppCryptor.hpp"
#include "net/protocol/Hash.hpp"
#include "records/user/save.hpp"

namespace App
{

enum class SerializeType
{
    Json,
    MessagePack // compressed and enciphered
};

namespace Serializer
{

inline constexpr const char* JsonExt = ".json";
inline constexpr const char* MessagePackExt = ".save";
inline const AppCryptor* Cryptor = &FileCryptor; // without one the files are written as they are

// The file that a path stands for: with the extension of its form in place of its own.
std::string FilePath(const std::string& path, SerializeType type, const std::string& messagePackExt = MessagePackExt);

// A file's contents before the cipher. False and none when anything fails; an empty file has none.
bool WriteFile(const std::string& path, SerializeType type, std::string_view bytes);
std::optional<std::string> ReadFile(const std::string& path, SerializeType type);
std::optional<std::string> Decipher(std::string bytes); // a file's image that came another way

template <class T>
std::string ToBytes(SerializeType type, const Ref<T>& record)
{
    return type == SerializeType::Json ? ToJson(record) : Compress(Pack(record));
}

// None when the bytes are no such record.
template <class T>
Ref<T> FromBytes(SerializeType type, std::string_view bytes)
{
    Ref<T> record;
    if (type == SerializeType::Json)
        return FromJson(bytes, record) ? record : nullptr;
    const std::optional<std::string> packed = Expand(bytes);
    return packed && Unpack(*packed, record) ? record : nullptr;
}

// The same with a digest of the record beside it, so that reading tells a damaged record from a good one.
template <class T>
std::string ToHashedBytes(SerializeType type, const Ref<T>& record)
{
    const auto pair = MakeRef<DataWithHash>();
    pair->Data = ToBytes(SerializeType::MessagePack, record);
    pair->Hash = CalcTableVersion(pair->Data);
    return ToBytes(type, pair);
}

template <class T>
Ref<T> FromHashedBytes(SerializeType type, std::string_view bytes)
{
    const Ref<DataWithHash> pair = FromBytes<DataWithHash>(type, bytes);
    return pair && pair->Hash == CalcTableVersion(pair->Data) ? FromBytes<T>(SerializeType::MessagePack, pair->Data)
                                                              : nullptr;
}

} // namespace Serializer
} // namespace App
