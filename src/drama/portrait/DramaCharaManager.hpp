#pragma once
#include "core/App.hpp"

#include <cstdint>
#include <string>

namespace App
{

// Where the pictures of people lie; each is empty for an unknown id.
class DramaCharaManager
{
public:
    static std::string GetDramaCharaPrefabPath(int64_t bodyId);
    static std::string GetCharaFaceVariantPrefabPath(int64_t faceId);
    static std::string GetCharaFaceVariantPrefabPath(int64_t bodyId, int64_t faceId);
    static std::string GetCharaFaceEffectPrefabPath(int64_t faceId);
    static std::string GetCharaBodyEffectPrefabPath(int64_t bodyId);
    static bool PrefabExists(const std::string& path); // in the list of the bundles; sounds and films, too
};

} // namespace App
