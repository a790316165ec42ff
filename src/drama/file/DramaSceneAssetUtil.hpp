#pragma once
#include "drama/file/DramaSceneData.hpp"

#include <string>
#include <string_view>

// The container of a story: enciphered and compressed, with a digest that tells a damaged file from a good one.
namespace App::DramaSceneAssetUtil
{

std::string GetAssetPath(std::string path); // by the column `Path` of the scene's row

std::string LoadFromAsset(std::string bytes); // the story's JSON document; empty for a damaged file
std::string ToBytes(const Ref<DramaSceneFile>& file); // the same, the other way round

} // namespace App::DramaSceneAssetUtil
