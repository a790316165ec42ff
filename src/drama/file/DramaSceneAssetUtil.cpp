/*
 * Packs a story into the bytes of its asset and unpacks it again. The JSON text sits in a
 * MessagePack record, which is hashed and then enciphered; loading undoes these steps in reverse
 * order.
 */
#include "drama/file/DramaSceneAssetUtil.hpp"

#include "storage/Serializer.hpp"

#include <algorithm>

namespace App::DramaSceneAssetUtil
{

std::string GetAssetPath(std::string path)
{
    std::ranges::replace(path, '\\', '/');
    return "2D/Drama/Data/" + path + ".bytes";
}

std::string LoadFromAsset(std::string bytes)
{
    const auto plain = Serializer::Decipher(std::move(bytes));
    // A failed deciphering leaves no record, so it ends in the same empty text as a failed digest.
    const auto record = plain ? Serializer::FromHashedBytes<DramaSceneEncodeData>(SerializeType::MessagePack, *plain)
                              : Ref<DramaSceneEncodeData>();
    return record ? std::string(record->Data) : "";
}

std::string ToBytes(const Ref<DramaSceneFile>& file)
{
    const auto record = MakeRef<DramaSceneEncodeData>();
    record->Data = Text(ToJson(file));
    const std::string plain = Serializer::ToHashedBytes(SerializeType::MessagePack, record);
    // With no cryptor set, the hashed bytes go out unenciphered.
    return Serializer::Cryptor ? *Serializer::Cryptor->Encrypt(plain) : plain;
}

} // namespace App::DramaSceneAssetUtil
