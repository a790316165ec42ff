#pragma once
#include "drama/file/DramaSceneData.hpp"
#include "drama/stage/DramaResources.hpp"

#include <vector>

namespace App
{

// One asset that a story needs, and who gets it.
struct DramaLoadRequest
{
    enum class AssetType
    {
        Template, // also sounds and films, which are only fetched
        Picture
    };

    DramaResourceType Resource{};
    int64_t Id = 0; // by which it will be asked for
    std::string Path;
    AssetType ActualType = AssetType::Template;
};

namespace DramaLoadRequestTable
{

// What all commands of the story will show or play, each once, so that none of them waits for a download.
std::vector<DramaLoadRequest> GenerateLoadRequests(const DramaSceneData& scene, int64_t dramaSceneId);

} // namespace DramaLoadRequestTable
} // namespace App
