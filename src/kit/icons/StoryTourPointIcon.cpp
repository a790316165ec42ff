/*
 * Fetches a tour's picture in two steps: first its folder paths, then the sprite from the icon
 * folder.
 */
#include "kit/icons/StoryTourPointIcon.hpp"

#include "hub/event/StoryTours.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StoryTourPointIcon)

void StoryTourPointIcon::Load(int64_t storyTourId)
{
    // Hidden before the paths are asked for, so a tour with an empty icon folder doesn't keep the
    // picture of the tour before.
    UIUtil::SetDisplay(_icon, false);
    const auto show = [this, storyTourId](const StoryTourAssetFolderPathList& paths)
    {
        if (!paths.IconFolderPath.empty())
            SpriteManager::SetStoryTourIconImage(
                _icon, paths.IconFolderPath, storyTourId, SpriteManager::StoryTourIconSize::Large, _loadInfo);
    };
    Hub<StoryTours>()->GetStoryTourAssetFolderPath(storyTourId, {this, show});
}

} // namespace App
