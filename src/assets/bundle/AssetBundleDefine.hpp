#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"

#include <string>
#include <vector>

// The tags by which parts of the game find their bundles.
namespace App::AssetBundleDefine
{

constexpr const char *CharaTag = "chara", *StyleTag = "style", *SpiritTag = "spirit", *DramaTag = "drama";

inline std::string GetCharaTag(int64_t charaId) { return CharaTag + std::to_string(charaId); }
inline std::string GetStyleTag(int64_t styleId) { return StyleTag + std::to_string(styleId); }
inline std::string GetSpiritTag(int64_t spiritId) { return SpiritTag + std::to_string(spiritId); }
inline std::string GetDramaTag(int64_t dramaSceneId) { return DramaTag + std::to_string(dramaSceneId); }

// Whether one of them begins with it: "chara" finds every character, and "chara1" also the tenth.
inline bool IsExistTag(const std::string& tagDefine, const std::vector<Text>& tags)
{
    for (const Text& tag : tags)
        if (!tagDefine.empty() && tag.starts_with(tagDefine))
            return true;
    return false;
}

} // namespace App::AssetBundleDefine
