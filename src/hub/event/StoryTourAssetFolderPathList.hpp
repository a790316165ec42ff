#pragma once
#include <cstdint>
#include <string>

namespace App
{

// Where the pictures of a story tour lie: each kind in the tour's own folder, or in the one that all tours share.
struct StoryTourAssetFolderPathList
{
    int64_t StoryTourEventId = 0;
    std::string BgFolderPath;
    std::string EventButtonFolderPath;
    std::string EventLayerButtonFolderPath;
    std::string MainStoryButtonFolderPath;
    std::string StoryButtonFolderPath;
    std::string IconFolderPath;
    std::string TutorialFolderPath;
};

} // namespace App
