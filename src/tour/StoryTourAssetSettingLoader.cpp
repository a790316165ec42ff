#include "tour/StoryTourAssetSettingLoader.hpp"

#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "engine/SceneFields.hpp"
#include "engine/SceneObject.hpp"

namespace App
{

namespace
{

constexpr const char* Root = "2D/Event/StoryTour/";

} // namespace

// What stands in the settings that come with a tour.
class StoryTourAssetSettingList final : public Component
{
public:
    StoryTourAssetFolderPathList MakePaths(int64_t storyTourId) const
    {
        const auto folder = [storyTourId](bool isShared, const char* kind)
        { return Root + (isShared ? "Default" : std::to_string(storyTourId)) + kind; };
        return {.StoryTourEventId = storyTourId,
            .BgFolderPath = folder(UseDefaultBG, "/BG/Prefab/"),
            .EventButtonFolderPath = folder(UseDefaultButtonEvent, "/Button/Event/"),
            .EventLayerButtonFolderPath = folder(UseDefaultButtonEventLayer, "/Button/EventLayer/"),
            .MainStoryButtonFolderPath = folder(UseDefaultButtonMainStory, "/Button/MainStory/"),
            .StoryButtonFolderPath = folder(UseDefaultButtonStory, "/Button/Story/"),
            .IconFolderPath = folder(UseDefaultIcon, "/Icon/"),
            .TutorialFolderPath = folder(UseDefaultTutorial, "/Tutorial/Prefab/")};
    }

private:
    void Bind(SceneFields& fields) override
    {
        fields.BindOptional(NAMED(UseDefaultBG, UseDefaultButtonEvent, UseDefaultButtonEventLayer,
            UseDefaultButtonMainStory, UseDefaultButtonStory, UseDefaultIcon, UseDefaultTutorial));
    }

    bool UseDefaultBG = true, UseDefaultButtonEvent = true, UseDefaultButtonEventLayer = true,
         UseDefaultButtonMainStory = true, UseDefaultButtonStory = true, UseDefaultIcon = true,
         UseDefaultTutorial = true;
};
HOVRA_COMPONENT(StoryTourAssetSettingList)

void StoryTourAssetSettingLoader::Load(int64_t storyTourId, PathCallback callback)
{
    Unload();
    _onCompleteQueue.push_back(std::move(callback));
    _folderPathList.reset();
    const std::string id = std::to_string(storyTourId), path = Root + id + "/StoryTourAssetSettingList_" + id;
    if (storyTourId < 1 || !AssetBundleManager::Instance()->ExistsInBundles(path)) // it brings nothing
        return Tell(StoryTourAssetSettingList().MakePaths(std::max<int64_t>(storyTourId, 0)));
    const auto take = [this, storyTourId](const Ref<LoadState<Template>>& state)
    {
        const auto settings = state->Result();
        if (!settings)
            return;
        const auto list = Instantiate<StoryTourAssetSettingList>(settings);
        const auto paths = list->MakePaths(storyTourId);
        list->GetSceneObject()->Destroy();
        Tell(paths);
    };
    _loadState = AssetManager::Instance()->Load<Template>(path, {this, take});
}

void StoryTourAssetSettingLoader::Unload()
{
    if (_loadState)
        _loadState->Unload();
    _loadState = nullptr;
}

void StoryTourAssetSettingLoader::Tell(StoryTourAssetFolderPathList paths)
{
    _folderPathList = paths;
    for (const PathCallback& callback : std::exchange(_onCompleteQueue, {}))
        callback(paths);
}

} // namespace App
