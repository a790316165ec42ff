/*
 * Turns paths and bytes into files and back, and applies the cipher to the MessagePack form alone.
 * Json is written and read as it is.
 */
#include "storage/Serializer.hpp"

#include "base/SafeFile.hpp"

#include <filesystem>

namespace App
{

std::string Serializer::FilePath(const std::string& path, SerializeType type, const std::string& messagePackExt)
{
    // With Json, "a/Save" and "a/Save.save" both become "a/Save.json".
    return std::filesystem::path(path).replace_extension(type == SerializeType::Json ? JsonExt : messagePackExt);
}

bool Serializer::WriteFile(const std::string& path, SerializeType type, std::string_view bytes)
{
    // Only the owner may read and write the file.
    constexpr int PrivateMode = 0600;
    if (type == SerializeType::Json || !Cryptor)
        return WriteFileSafely(path, bytes, PrivateMode);
    const std::optional<std::string> secret = Cryptor->Encrypt(bytes);
    // When enciphering fails, nothing is written and an older file stays.
    return secret && WriteFileSafely(path, *secret, PrivateMode);
}

std::optional<std::string> Serializer::ReadFile(const std::string& path, SerializeType type)
{
    std::optional<std::string> bytes = ReadWholeFile(path);
    // An empty file counts as none, so callers needn't tell the two apart.
    if (!bytes || bytes->empty())
        return std::nullopt;
    return type == SerializeType::Json ? std::move(bytes) : Decipher(std::move(*bytes));
}

std::optional<std::string> Serializer::Decipher(std::string bytes)
{
    return Cryptor ? Cryptor->Decrypt(bytes) : std::move(bytes);
}

} // namespace App
