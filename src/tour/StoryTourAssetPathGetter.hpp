#pragma once
#include "hub/event/StoryTourAssetFolderPathList.hpp"

namespace App
{

// The pictures of a tour by name, in the folders that are its own or those of all tours. Sizes go from "01", a picture
// alone, to "03", one of three.
class StoryTourAssetPathGetter
{
public:
    explicit StoryTourAssetPathGetter(StoryTourAssetFolderPathList folders) : _folders(std::move(folders)) {}

    std::string GetBackgroundPrefabPath() const { return _folders.BgFolderPath + "StoryTour_BG"; }
    std::string GetTutorialPrefabPath() const { return _folders.TutorialFolderPath + "TutorialSprite"; }
    std::string GetEventStorySpritePath() const { return _folders.StoryButtonFolderPath + "StoryTour_EventTop_01"; }
    std::string GetSmallPointSpritePath() const { return _folders.IconFolderPath + "StoryTour_Icon01"; }
    std::string GetLargePointSpritePath() const { return _folders.IconFolderPath + "StoryTour_Icon02"; }

    std::string GetEventLayerBannerSpritePath(const std::string& size) const
    {
        return _folders.EventLayerButtonFolderPath + "StoryTour_EventLayer_" + size;
    }
    std::string GetMainStoryBannerSpritePath(const std::string& size, const std::string& position) const // "L" or "R"
    {
        return _folders.MainStoryButtonFolderPath + "StoryTour_MainStory_" + size + position;
    }
    std::string GetRescueBannerSpritePath(const std::string& size) const
    {
        return _folders.EventButtonFolderPath + "StoryTour_Rescue_" + size;
    }
    std::string GetEscapeBannerSpritePath(const std::string& size) const
    {
        return _folders.EventButtonFolderPath + "StoryTour_Escape_" + size;
    }
    std::string GetWallDefenseBannerSpritePath(const std::string& size) const
    {
        return _folders.EventButtonFolderPath + "StoryTour_WallDefense_" + size;
    }

private:
    StoryTourAssetFolderPathList _folders;
};

} // namespace App
